import type {Call, Router} from '../http';
import {leaguesOf} from '../world/leagues';
import type {World} from '../world/world';
import {pageOf} from './paging';
import {signedIn} from './signedIn';

/** The leaderboards of hubs, and the leagues. Tournaments answer for their own rankings. */
export function addLeaderboardServices(router: Router, world: World): void {
  const {hubLeaderboards: boards} = world;
  const answer = signedIn(world);
  const hubOf = ({params}: Call) => world.hubs.get(params.hubId ?? '');

  router.get(
    '/leaderboard/v1/leaderboard/hub/:hubId/all',
    answer(call => {
      const records = boards.of(hubOf(call)).map(({record}) => record);
      const seasons = records.filter(({season}) => season);
      return {
        eventLeaderboards: records.filter(record => record.leaderboard_type === 'event'),
        currentLeaderboard: seasons.find(({status}) => status === 'ONGOING'),
        latestLeaderboard: seasons.at(-1),
      };
    }),
  );
  router.get(
    '/leaderboard/v1/ranking/hub/:hubId',
    answer(call => {
      const hub = hubOf(call);
      const board = boards.choose(hub, call.query);
      const places = [...boards.order(board).entries()];
      return {
        leaderboard: {...board.record, entity_id: hub.id, size: places.length},
        rankings: pageOf(places, call).map(([i, id]) => boards.ranking(hub, board, id, i + 1)),
      };
    }),
  );
  router.get(
    '/leaderboard/v1/ranking/hub/:hubId/:playerId',
    answer(call => {
      const hub = hubOf(call);
      const {playerId = ''} = call.params;
      const board = boards.choose(hub, call.query);
      const position = boards.order(board).indexOf(playerId) + 1;
      return position ? boards.ranking(hub, board, playerId, position) : null;
    }),
  );

  router.get(
    '/league/v2/user/:id',
    answer(({params}) => leaguesOf(world.player(params.id ?? ''), world.pictures)),
  );
}
