import {Refusal, type Router} from '../http';
import type {Player} from '../world/players';
import type {World} from '../world/world';

const MOST_IDS = 100;

const VERSIONS = {
  v1: ({verified, games}: Player) => ({verified, games: Object.keys(games)}),
  v2: ({verified, games}: Player) => ({
    verification_level: verified ? 2 : 0,
    games: Object.entries(games).map(([game, {skill_level}]) => ({game, skill_level})),
  }),
};

export function addUserSummaryService(router: Router, world: World): void {
  for (const [version, ownFields] of Object.entries(VERSIONS)) {
    router.post(`/user-summary/${version}/list`, call => {
      world.caller(call);
      const ids: string[] = call.body.ids;
      if (ids.length > MOST_IDS) throw new Refusal(400, 'too_many_ids');
      const summaries = ids
        .flatMap(id => world.findPlayer(id) ?? [])
        .map(player => {
          const {id, nickname, avatar, country, memberships, organizer_badges = []} = player;
          const shared = {id, nickname, avatar, country, memberships, organizer_badges};
          return [id, {...shared, ...ownFields(player)}];
        });
      return {body: {payload: Object.fromEntries(summaries)}};
    });
  }
}
