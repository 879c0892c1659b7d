/*
 * Changes the region of the user's account in a game and removes a platform, both through the
 * endpoint for the user's own profile.
 */
import {encodePathSegment} from '#/core/rest/encodePathSegment';
import zelvanApi from '#/core/rest/zelvanApi';
import type {RegionUpdate} from './types';

const me = zelvanApi.createEndpoint('/profile/v1/me', {convertResponseKeys: true});

export const updateGameRegion = (game: string, update: RegionUpdate['update']) =>
  me.put(`/games/${encodePathSegment(game)}/region`, update);
export const deletePlatform = ({platform}: {platform: string}) =>
  me.delete(`/platforms/${encodePathSegment(platform)}`);
