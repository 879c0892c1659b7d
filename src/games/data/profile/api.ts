import {pathSegment} from '#/core/rest/pathSegment';
import zelvanApi from '#/core/rest/zelvanApi';
import type {RegionUpdate} from './types';

const me = zelvanApi.createEndpoint('/profile/v1/me', {convertResponseKeys: true});

export const updateGameRegion = (game: string, update: RegionUpdate['update']) =>
  me.put(`/games/${pathSegment(game)}/region`, update);
export const deletePlatform = ({platform}: {platform: string}) =>
  me.delete(`/platforms/${pathSegment(platform)}`);
