/*
 * Serves game statistics and match histories, all computed by `world.stats`. The `/stats/v1`
 * routes send their result as the whole body, while the match history routes use the usual
 * `requireAuth`. Long lists are cut by `getNumberedPage`, and every route authenticates first.
 */
import type {ApiRequest, Handler, Router} from '../http';
import {getStatsConfiguration} from '../world/stats/statDefinitions';
import type {World} from '../world/world';
import {createRequireAuth} from './createRequireAuth';

/** Returns the requested page. Unlike other services, these two use page numbers, starting at 0. */
function getNumberedPage<T>(list: readonly T[], {query}: ApiRequest): T[] {
  // With `page=2` and `size=20`, `first` is 40 and the entries 40 to 59 are returned. A page past
  // the end is empty.
  const size = Number(query.get('size') ?? 20);
  const first = Number(query.get('page') ?? 0) * size;
  return list.slice(first, first + size);
}

export function addStatsServices(router: Router, world: World): void {
  const {stats} = world;
  const requireAuth = createRequireAuth(world);
  /** Like `requireAuth`, but responds with the result itself instead of `{payload}`. */
  const requireAuthWithoutPayload =
    (createBody: (request: ApiRequest) => unknown): Handler =>
    request => {
      // Called only to refuse requests without a valid player; the result isn't needed, because
      // the player in question comes from the path.
      world.authenticate(request);
      return {body: createBody(request)};
    };
  const getPlayer = ({params}: ApiRequest) => world.getPlayer(params.id ?? '');
  const getGameId = ({params}: ApiRequest) => params.game ?? '';

  router.get(
    '/stats/v1/stats/configuration/:game',
    requireAuthWithoutPayload(request => getStatsConfiguration(getGameId(request), world.pictures)),
  );
  router.get(
    '/stats/v1/stats/users/:id/games/:game',
    requireAuthWithoutPayload(request => stats.getCareer(getPlayer(request), getGameId(request))),
  );
  router.get(
    '/stats/v1/stats/time/users/:id/games/:game',
    requireAuthWithoutPayload(request =>
      getNumberedPage(stats.getStatsByMatch(getPlayer(request), getGameId(request)), request),
    ),
  );
  router.get(
    '/stats/v1/stats/matches/:id',
    requireAuthWithoutPayload(({params}) => stats.getRounds(params.id ?? '')),
  );

  router.get(
    '/match-history/v5/players/:id/history',
    requireAuth(request => {
      // `Date.parse` gives NaN for a missing or unreadable time, and `||` turns that into
      // undefined, so no bound is passed on.
      const getTimeParam = (name: string) => Date.parse(request.query.get(name) ?? '') || undefined;
      // Without `gameIds` this stays undefined instead of becoming an empty list.
      const games = request.query.get('gameIds')?.split(',');
      const matches = stats.getPlayerMatches(getPlayer(request), {
        games,
        from: getTimeParam('from'),
        to: getTimeParam('to'),
      });
      // The page is cut before the conversion, so records are built only for the matches that are
      // sent.
      return getNumberedPage(matches, request).map(match => stats.toHistoryRecord(match));
    }),
  );
  router.get(
    '/match-history/v4/matches/competition',
    requireAuth(request => {
      const matches = stats.getCompetitionMatches(
        request.query.get('id') ?? '',
        request.query.get('playerId'),
      );
      return getNumberedPage(matches, request).map(match => stats.toHistoryRecord(match));
    }),
  );
}
