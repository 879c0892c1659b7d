import {pathSegment} from '#/core/rest/pathSegment';
import zelvanApi from '#/core/rest/zelvanApi';

const modes = zelvanApi.createEndpoint('/game-modes/v1/game-modes');
const configurations = zelvanApi.createEndpoint('/game-modes/v1/game-configurations');

export interface GameModesQuery {
  game?: string;
  region?: string;
}

type OfOrganizer = GameModesQuery & {organizerId: string};

export const getPublicGameModes = (params: GameModesQuery) => modes.get('/public', {params});
export const getGameMode = ({id}: {id: string}) => modes.get(pathSegment(id));
export const getOrganizerGameModes = ({organizerId, ...query}: OfOrganizer) =>
  modes.get('/organizers', {params: {...query, organizer_id: organizerId}});
export const getOrganizerGameMode = ({id, organizerId, region}: OfOrganizer & {id: string}) =>
  modes.get(`/organizers/${pathSegment(id)}`, {params: {organizer_id: organizerId, region}});
export const getGameConfigurationMaps = ({gameId}: {gameId: string}) =>
  configurations.get(`/${pathSegment(gameId)}/map`);
export const getServerLocations = ({gameId}: {gameId: string}) =>
  configurations.get(`/${pathSegment(gameId)}/location`);
