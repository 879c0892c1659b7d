import {READ_ONLY_POST} from '#/core/rest/client';
import {encodePathSegment} from '#/core/rest/encodePathSegment';
import zelvanApi from '#/core/rest/zelvanApi';
import type {Organizer, Sponsor, WithOrganizerId} from './types';

const organizers = zelvanApi.createEndpoint('/organizers/v1');

export interface SponsorArgs extends WithOrganizerId {
  sponsor: Sponsor;
}

const organizer = (id: string) => `/organizer/${encodePathSegment(id)}`;
const sponsorPath = (organizerId: string, id = '') =>
  `${organizer(organizerId)}/sponsor/${encodePathSegment(id)}`;
const setPicture =
  (kind: string) =>
  ({organizerId, upload_id}: WithOrganizerId & {upload_id: string}) =>
    organizers.post(`${organizer(organizerId)}/upload/${kind}`, {
      id: organizerId,
      uploadId: upload_id,
    });

export const createOrganizer = (fields: Partial<Organizer>) =>
  organizers.post('/organizer', fields);
export const getOrganizer = (organizerId: string) => organizers.get(organizer(organizerId));
export const getOrganizers = ({organizerIds}: {organizerIds: string[]}) =>
  organizers.post('/organizer/info', {guids: organizerIds}, READ_ONLY_POST);
export const getOrganizerSections = ({organizerId}: WithOrganizerId) =>
  organizers.get(`${organizer(organizerId)}/sections`);
export const getOrganizerTierConfiguration = () => organizers.get('/tier');
export const getReports = (organizerId: string, params: object) =>
  organizers.get(`${organizer(organizerId)}/admin/looks/hubs_service_ban`, {
    params,
    paramsSerializer: {indexes: true},
  });
export const getUserOrganizers = (userId: string) =>
  organizers.get(`/user/${encodePathSegment(userId)}`);
export const updateOrganizer = (record: Organizer) =>
  organizers.put(organizer(record.guid), record);
export const updateOrganizerAvatar = setPicture('avatar');
export const updateOrganizerCover = setPicture('cover');
export const createOrganizerSponsor = ({organizerId, sponsor}: SponsorArgs) =>
  organizers.post(`${organizer(organizerId)}/sponsor`, sponsor);
export const updateOrganizerSponsor = ({organizerId, sponsor}: SponsorArgs) =>
  organizers.put(sponsorPath(organizerId, sponsor.guid), sponsor);
export const deleteOrganizerSponsor = ({
  organizerId,
  sponsorId,
}: WithOrganizerId & {sponsorId: string}) => organizers.delete(sponsorPath(organizerId, sponsorId));
