/*
 * Reads spaces, either one by its id or those of an organizer.
 */
import {encodePathSegment} from '#/core/rest/encodePathSegment';
import zelvanApi from '#/core/rest/zelvanApi';

/**
 * Response keys stay as they are sent, which suits `default_client_id` in `Space`.
 */
const spaces = zelvanApi.createEndpoint('/spaces/v1', {convertResponseKeys: false});

export const getSpace = ({spaceId}: {spaceId: string}) =>
  spaces.get(`/spaces/${encodePathSegment(spaceId)}`);
export const getOrganizerSpaces = ({organizerId}: {organizerId: string}) =>
  spaces.get(`/organizers/${encodePathSegment(organizerId)}`);
