import {READS} from '#/core/rest/client';
import {pathSegment} from '#/core/rest/pathSegment';
import zelvanApi from '#/core/rest/zelvanApi';
import type {OfOrganizer, Organizer, Sponsor} from './types';

const organizers = zelvanApi.createEndpoint('/organizers/v1');

export interface OfSponsor extends OfOrganizer {
  sponsor: Sponsor;
}

const organizer = (id: string) => `/organizer/${pathSegment(id)}`;
const sponsorPath = (organizerId: string, id = '') =>
  `${organizer(organizerId)}/sponsor/${pathSegment(id)}`;
const setPicture =
  (kind: string) =>
  ({organizerId, upload_id}: OfOrganizer & {upload_id: string}) =>
    organizers.post(`${organizer(organizerId)}/upload/${kind}`, {
      id: organizerId,
      uploadId: upload_id,
    });

export const createOrganizer = (fields: Partial<Organizer>) =>
  organizers.post('/organizer', fields);
export const getOrganizer = (organizerId: string) => organizers.get(organizer(organizerId));
export const getOrganizers = ({organizerIds}: {organizerIds: string[]}) =>
  organizers.post('/organizer/info', {guids: organizerIds}, READS);
export const getOrganizerSections = ({organizerId}: OfOrganizer) =>
  organizers.get(`${organizer(organizerId)}/sections`);
export const getOrganizerTierConfiguration = () => organizers.get('/tier');
export const getReports = (organizerId: string, params: object) =>
  organizers.get(`${organizer(organizerId)}/admin/looks/hubs_service_ban`, {
    params,
    paramsSerializer: {indexes: true},
  });
export const getUserOrganizers = (userId: string) => organizers.get(`/user/${pathSegment(userId)}`);
export const updateOrganizer = (record: Organizer) =>
  organizers.put(organizer(record.guid), record);
export const updateOrganizerAvatar = setPicture('avatar');
export const updateOrganizerCover = setPicture('cover');
export const createOrganizerSponsor = ({organizerId, sponsor}: OfSponsor) =>
  organizers.post(`${organizer(organizerId)}/sponsor`, sponsor);
export const updateOrganizerSponsor = ({organizerId, sponsor}: OfSponsor) =>
  organizers.put(sponsorPath(organizerId, sponsor.guid), sponsor);
export const deleteOrganizerSponsor = ({
  organizerId,
  sponsorId,
}: OfOrganizer & {sponsorId: string}) => organizers.delete(sponsorPath(organizerId, sponsorId));
