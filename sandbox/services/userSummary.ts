/*
 * Returns short profiles of several players at once, keyed by player id. The two versions share
 * the route's logic and the common fields; they differ in how they express verification and games.
 */
import {HttpError, type Router} from '../http';
import type {Player} from '../world/players';
import type {World} from '../world/world';

const MAX_IDS = 100;

const VERSION_FIELDS = {
  v1: ({verified, games}: Player) => ({verified, games: Object.keys(games)}),
  v2: ({verified, games}: Player) => ({
    verification_level: verified ? 2 : 0,
    games: Object.entries(games).map(([game, {skill_level}]) => ({game, skill_level})),
  }),
};

export function addUserSummaryService(router: Router, world: World): void {
  for (const [version, getVersionFields] of Object.entries(VERSION_FIELDS)) {
    router.post(`/user-summary/${version}/list`, request => {
      world.authenticate(request);
      const ids: string[] = request.body.ids;
      // A list of 100 ids passes, one of 101 is rejected.
      if (ids.length > MAX_IDS) throw new HttpError(400, 'too_many_ids');
      // An id without a player becomes an empty array, which `flatMap` drops, so it is missing
      // from the payload instead of failing the request.
      const summaries = ids
        .flatMap(id => world.findPlayer(id) ?? [])
        .map(player => {
          const {id, nickname, avatar, country, memberships, organizer_badges = []} = player;
          const commonFields = {id, nickname, avatar, country, memberships, organizer_badges};
          return [id, {...commonFields, ...getVersionFields(player)}];
        });
      return {body: {payload: Object.fromEntries(summaries)}};
    });
  }
}
