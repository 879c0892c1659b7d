/*
 * Serves hub leaderboards, their rankings and a player's leagues to signed-in callers. Ranking
 * routes pick a board from the query and number its players by their place in
 * `getRankedPlayerIds`. The list and the single ranking must use that same order, or a player
 * would get two different positions.
 */
import type {ApiRequest, Router} from '../http';
import {getLeagues} from '../world/leagues';
import type {World} from '../world/world';
import {createRequireAuth} from './createRequireAuth';
import {getPage} from './getPage';

/** Adds the leaderboards of hubs and the leagues. Those of tournaments are in championships.ts. */
export function addLeaderboardServices(router: Router, world: World): void {
  const {hubLeaderboards: boards} = world;
  const requireAuth = createRequireAuth(world);
  const getHub = ({params}: ApiRequest) => world.hubs.get(params.hubId ?? '');

  router.get(
    '/leaderboard/v1/leaderboard/hub/:hubId/all',
    requireAuth(request => {
      const records = boards.getLeaderboards(getHub(request)).map(({record}) => record);
      // Boards without a season are left out here, so `latestLeaderboard` is the last seasonal
      // board, whatever its status.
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
    requireAuth(request => {
      const hub = getHub(request);
      const board = boards.findLeaderboard(hub, request.query);
      // Each id is paired with its index before paging, so positions continue across pages. With
      // `offset=10` the first pair has index 10 and is shown as position 11.
      const rankedPlayers = [...boards.getRankedPlayerIds(board).entries()];
      return {
        leaderboard: {...board.record, entity_id: hub.id, size: rankedPlayers.length},
        rankings: getPage(rankedPlayers, request).map(([i, id]) =>
          boards.getRanking(hub, board, id, i + 1),
        ),
      };
    }),
  );
  router.get(
    '/leaderboard/v1/ranking/hub/:hubId/:playerId',
    requireAuth(request => {
      const hub = getHub(request);
      const {playerId = ''} = request.params;
      const board = boards.findLeaderboard(hub, request.query);
      // `indexOf` gives -1 for an unranked player, which becomes 0 and makes the route return
      // null. The first player has index 0 and gets position 1.
      const position = boards.getRankedPlayerIds(board).indexOf(playerId) + 1;
      return position ? boards.getRanking(hub, board, playerId, position) : null;
    }),
  );

  router.get(
    '/league/v2/user/:id',
    requireAuth(({params}) => getLeagues(world.getPlayer(params.id ?? ''), world.pictures)),
  );
}
