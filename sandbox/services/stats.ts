import type {Call, Handler, Router} from '../http';
import {configurationOf} from '../world/stats/sheets';
import type {World} from '../world/world';
import {signedIn} from './signedIn';

/** These two services count in pages, from 0. */
function numberedPageOf<T>(list: readonly T[], {query}: Call): T[] {
  const size = Number(query.get('size') ?? 20);
  const first = Number(query.get('page') ?? 0) * size;
  return list.slice(first, first + size);
}

export function addStatsServices(router: Router, world: World): void {
  const {stats} = world;
  const answer = signedIn(world);
  const bare =
    (read: (call: Call) => unknown): Handler =>
    call => {
      world.caller(call);
      return {body: read(call)};
    };
  const playerOf = ({params}: Call) => world.player(params.id ?? '');
  const gameOf = ({params}: Call) => params.game ?? '';

  router.get(
    '/stats/v1/stats/configuration/:game',
    bare(call => configurationOf(gameOf(call), world.pictures)),
  );
  router.get(
    '/stats/v1/stats/users/:id/games/:game',
    bare(call => stats.career(playerOf(call), gameOf(call))),
  );
  router.get(
    '/stats/v1/stats/time/users/:id/games/:game',
    bare(call => numberedPageOf(stats.byMatch(playerOf(call), gameOf(call)), call)),
  );
  router.get(
    '/stats/v1/stats/matches/:id',
    bare(({params}) => stats.rounds(params.id ?? '')),
  );

  router.get(
    '/match-history/v5/players/:id/history',
    answer(call => {
      const timeOf = (name: string) => Date.parse(call.query.get(name) ?? '') || undefined;
      const games = call.query.get('gameIds')?.split(',');
      const played = stats.matchesOf(playerOf(call), {
        games,
        from: timeOf('from'),
        to: timeOf('to'),
      });
      return numberedPageOf(played, call).map(match => stats.historyRecord(match));
    }),
  );
  router.get(
    '/match-history/v4/matches/competition',
    answer(call => {
      const played = stats.matchesIn(call.query.get('id') ?? '', call.query.get('playerId'));
      return numberedPageOf(played, call).map(match => stats.historyRecord(match));
    }),
  );
}
