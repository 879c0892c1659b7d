/*
 * Sends the requests for game modes and for the maps and server locations of a game. Ids that
 * become part of a path go through `encodePathSegment`, so a slash in an id can't change the path,
 * while filters are sent as query parameters.
 */
import {encodePathSegment} from '#/core/rest/encodePathSegment';
import zelvanApi from '#/core/rest/zelvanApi';

const modes = zelvanApi.createEndpoint('/game-modes/v1/game-modes');
const configurations = zelvanApi.createEndpoint('/game-modes/v1/game-configurations');

export interface GameModesQuery {
  game?: string;
  region?: string;
}

type OrganizerGameModesQuery = GameModesQuery & {organizerId: string};

export const getPublicGameModes = (params: GameModesQuery) => modes.get('/public', {params});
export const getGameMode = ({id}: {id: string}) => modes.get(encodePathSegment(id));
/**
 * `organizerId` is taken out of the rest, so it's sent only as `organizer_id` and not under both
 * names.
 */
export const getOrganizerGameModes = ({organizerId, ...query}: OrganizerGameModesQuery) =>
  modes.get('/organizers', {params: {...query, organizer_id: organizerId}});
export const getOrganizerGameMode = ({
  id,
  organizerId,
  region,
}: OrganizerGameModesQuery & {id: string}) =>
  modes.get(`/organizers/${encodePathSegment(id)}`, {params: {organizer_id: organizerId, region}});
export const getGameConfigurationMaps = ({gameId}: {gameId: string}) =>
  configurations.get(`/${encodePathSegment(gameId)}/map`);
export const getServerLocations = ({gameId}: {gameId: string}) =>
  configurations.get(`/${encodePathSegment(gameId)}/location`);
