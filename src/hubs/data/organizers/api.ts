/*
 * Wraps the organizer service's endpoints, one function per call, and returns the client's
 * response untouched. The path helpers build the addresses for a single organizer and its
 * sponsors, and the request definitions of the organizers domain call these functions and extract
 * the data.
 */
import {READ_ONLY_POST} from '#/core/rest/client';
import {encodePathSegment} from '#/core/rest/encodePathSegment';
import zelvanApi from '#/core/rest/zelvanApi';
import type {Organizer, Sponsor, WithOrganizerId} from './types';

const organizers = zelvanApi.createEndpoint('/organizers/v1');

export interface SponsorArgs extends WithOrganizerId {
  sponsor: Sponsor;
}

/**
 * Encodes the ID so that a character such as a slash can't change the structure of the path.
 */
const getOrganizerPath = (id: string) => `/organizer/${encodePathSegment(id)}`;
const getSponsorPath = (organizerId: string, id = '') =>
  `${getOrganizerPath(organizerId)}/sponsor/${encodePathSegment(id)}`;
/**
 * Takes the image type first and returns the API call for it. With 'avatar' and the organizer ID
 * 42, the call posts to /organizer/42/upload/avatar. The body names the upload uploadId, while
 * callers pass upload_id.
 */
const createImageUpload =
  (imageType: string) =>
  ({organizerId, upload_id}: WithOrganizerId & {upload_id: string}) =>
    organizers.post(`${getOrganizerPath(organizerId)}/upload/${imageType}`, {
      id: organizerId,
      uploadId: upload_id,
    });

export const createOrganizer = (fields: Partial<Organizer>) =>
  organizers.post('/organizer', fields);
export const getOrganizer = (organizerId: string) => organizers.get(getOrganizerPath(organizerId));
/**
 * Reads data although it is a POST, since the IDs travel in the body as guids. READ_ONLY_POST
 * marks the call accordingly.
 */
export const getOrganizers = ({organizerIds}: {organizerIds: string[]}) =>
  organizers.post('/organizer/info', {guids: organizerIds}, READ_ONLY_POST);
export const getOrganizerSections = ({organizerId}: WithOrganizerId) =>
  organizers.get(`${getOrganizerPath(organizerId)}/sections`);
export const getOrganizerTierConfiguration = () => organizers.get('/tier');
/**
 * With indexes set to true, arrays in the params are written with their positions, such as
 * type[0]=a&type[1]=b.
 */
export const getReports = (organizerId: string, params: object) =>
  organizers.get(`${getOrganizerPath(organizerId)}/admin/looks/hubs_service_ban`, {
    params,
    paramsSerializer: {indexes: true},
  });
export const getUserOrganizers = (userId: string) =>
  organizers.get(`/user/${encodePathSegment(userId)}`);
/**
 * The guid in the record selects the organizer, and the whole record is sent as the body.
 */
export const updateOrganizer = (record: Organizer) =>
  organizers.put(getOrganizerPath(record.guid), record);
export const updateOrganizerAvatar = createImageUpload('avatar');
export const updateOrganizerCover = createImageUpload('cover');
export const createOrganizerSponsor = ({organizerId, sponsor}: SponsorArgs) =>
  organizers.post(`${getOrganizerPath(organizerId)}/sponsor`, sponsor);
/**
 * The sponsor's own guid completes the path, so it has to be set here, unlike for
 * createOrganizerSponsor.
 */
export const updateOrganizerSponsor = ({organizerId, sponsor}: SponsorArgs) =>
  organizers.put(getSponsorPath(organizerId, sponsor.guid), sponsor);
export const deleteOrganizerSponsor = ({
  organizerId,
  sponsorId,
}: WithOrganizerId & {sponsorId: string}) =>
  organizers.delete(getSponsorPath(organizerId, sponsorId));
