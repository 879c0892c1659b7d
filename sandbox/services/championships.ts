import {type Call, Refusal, type Router} from '../http';
import type {Entry} from '../world/tournaments/entries';
import {playersOf} from '../world/tournaments/lineUp';
import {matchConfigurationOf, planOf} from '../world/tournaments/record';
import {standingsOf, tournamentNumberOf} from '../world/tournaments/standings';
import type {Tournament} from '../world/tournaments/tournament';
import type {World} from '../world/world';
import {pageOf} from './paging';
import {signedIn} from './signedIn';

const C = '/championships/v1/championship/:id';
const PROGRESS = '/screening/v1/screenings/:screeningId/users/:userId/progress';
const RANKING = '/leaderboard/v2/ranking';

/** Lobbies in one segment of the standings. */
const SEGMENT = 8;

function found<T>(thing: T | undefined): T {
  if (!thing) throw new Refusal(404, 'not_found', 'There is none');
  return thing;
}

const listed = ({query}: Call, name: string) =>
  query.get(name)?.split(',') ?? query.getAll(`${name}[]`);

/** Whether a value passes a filter of the query, which may name several or none. */
const passes = (call: Call, name: string, value: unknown) =>
  listed(call, name).length === 0 || listed(call, name).includes(String(value));

/** The services around tournaments. They are for signed-in players, and answer with a `payload`. */
export function addChampionshipServices(router: Router, world: World): void {
  const on: On = (method, path, answer) => router.on(method, path, signedIn(world)(answer));
  const within: Within = (method, path, answer) =>
    on(method, path, call => answer(world.tournaments.get(call.params.id), call));

  // Open to all: the login page shows what an invitation leads to.
  router.get(C, ({params}) => ({body: {payload: world.tournaments.get(params.id).record}}));
  addSubscriptions(within, world);
  addMemberships(on, world);
  addJoinQueue(within, world);
  addScreening(on, world);
  addRounds(on, within, world);
  addStandings(on, within, world);
}

type On = (method: string, path: string, answer: (call: Call) => unknown) => void;
type Within = (
  method: string,
  path: string,
  answer: (tournament: Tournament, call: Call) => unknown,
) => void;

function addSubscriptions(within: Within, world: World): void {
  const S = `${C}/subscription`;
  /** Does something to the entry that the path names, and answers with what it is then. */
  const entry = (
    method: string,
    path: string,
    change?: (tournament: Tournament, entry: Entry, call: Call) => void,
  ) =>
    within(method, path, (tournament, call) => {
      const named = found(tournament.entries.find(call.params.entryId));
      change?.(tournament, named, call);
      return method === 'DELETE' ? undefined : tournament.entries.subscription(named);
    });
  const update = ({entries}: Tournament, named: Entry, call: Call) =>
    entries.update(named, world.caller(call), call.body);

  within('GET', S, ({entries}, call) => ({
    items: pageOf(entries.all, call).map(named => entries.subscription(named)),
  }));
  within('GET', `${S}/user/:userId`, ({entries}, {params}) =>
    entries.subscription(found(entries.of(params.userId ?? ''))),
  );
  within('POST', `${S}/:teamId`, ({entries}, call) =>
    entries.subscription(entries.join(world.caller(call), call.params.teamId ?? '', call.body)),
  );
  entry('GET', `${S}/team/:entryId`);
  entry('PUT', `${S}/:entryId`, update);
  entry('PUT', `${S}/:entryId/captain`, update);
  entry('PATCH', '/championships/v2/championships/:id/subscriptions/:entryId/members', update);
  entry('POST', `${S}/:entryId/checkin`, ({entries}, named, call) =>
    entries.checkIn(named, world.caller(call)),
  );
  entry('DELETE', `${S}/:entryId`, ({entries}, named, call) =>
    entries.leave(named, world.caller(call)),
  );
  entry('DELETE', `${S}/team/:entryId/members/:userId`, ({entries}, named, call) =>
    entries.removePlayer(named, world.caller(call), call.params.userId ?? ''),
  );
  within(
    'GET',
    '/competition-signup/v1/CHAMPIONSHIP/:id/registrations/:entryId',
    ({entries}, {params}) => entries.registration(found(entries.find(params.entryId))),
  );
}

function addMemberships(on: On, world: World): void {
  const of = (userId = '') =>
    world.tournaments.of(userId).map(({tournament: {seed, mode, status, start, count}, entry}) => {
      const {id, name, game, type, slots} = seed;
      return {
        id: `${entry.id}/${userId}`,
        user: {id: userId},
        teamId: entry.teamId,
        championshipStatus: status === 'finished' || status === 'cancelled' ? status : 'inProgress',
        roles: ['player'],
        permissions: ['chat_in_matchroom'],
        championship: {
          id,
          name,
          game,
          type,
          slots,
          status,
          tags: [],
          gameModeName: mode.modeName,
          championshipStart: start,
          currentSubscriptions: count,
        },
      };
    });
  on('GET', '/championships/v1/membership/user/:userId', call => {
    const wanted = of(call.params.userId).filter(
      ({championshipStatus: status, championship}) =>
        passes(call, 'championshipStatus', status) &&
        passes(call, 'status', status) &&
        passes(call, 'games', championship.game),
    );
    return {items: pageOf(wanted, call)};
  });
  on('GET', `${C}/membership/:userId`, ({params}) =>
    found(of(params.userId).find(({championship}) => championship.id === params.id)),
  );
}

function addJoinQueue(within: Within, world: World): void {
  const Q = `${C}/queue`;
  within('GET', Q, ({queue}) => found(queue).record);
  within('GET', `${Q}/entry`, ({queue}, call) =>
    found(queue?.placeOf(world.owner(call, call.query.get('userId') ?? '').id)),
  );
  within('POST', `${Q}/entry`, ({queue}, call) =>
    found(queue).join(world.owner(call, call.body?.users?.[0] ?? '').id),
  );
  within('DELETE', `${Q}/entry/:entryId`, ({queue}, call) => {
    const {id} = world.caller(call);
    found(queue?.placeOf(id)?.id === call.params.entryId ? queue : undefined).leave(id);
  });
  within('GET', `${Q}/match/:matchId`, ({queue}, call) =>
    found(queue).proposal(call.params.matchId ?? '', world.caller(call).id),
  );
  within('PUT', `${Q}/match/:matchId`, ({queue}, call) =>
    found(queue).accept(call.params.matchId ?? '', world.caller(call).id),
  );
}

function addScreening(on: On, world: World): void {
  const screeningOf = ({params}: Call) =>
    found(
      world.tournaments.all().find(({screening}) => screening?.id === params.screeningId)
        ?.screening,
    );
  const progress = (
    method: string,
    path: string,
    change?: (screening: ReturnType<typeof screeningOf>, playerId: string, call: Call) => void,
  ) =>
    on(method, PROGRESS + path, call => {
      const {id} = world.owner(call, call.params.userId);
      change?.(screeningOf(call), id, call);
      return screeningOf(call).progressOf(id);
    });
  on('GET', '/screening/v1/screenings/:screeningId', call => screeningOf(call).record);
  progress('GET', '');
  progress('POST', '', (screening, id) => screening.begin(id));
  progress('PATCH', '', (screening, id) => screening.complete(id));
  progress('POST', '/refresh', (screening, id) => screening.refresh(id));
  progress('PATCH', '/steps/:stepId', (screening, id, {params}) =>
    screening.completeStep(id, params.stepId ?? ''),
  );
}

function addRounds(on: On, within: Within, world: World): void {
  within('GET', `${C}/group/:group`, (tournament, call) => {
    const group = Number(call.params.group);
    const planned = planOf(tournament)
      .flat()
      .filter(pairing => pairing.group === group);
    const rounds = [...new Set(planned.map(({round}) => round))].filter(round =>
      passes(call, 'round', round),
    );
    const items = rounds.map(number => {
      const bouts = tournament.play?.bouts.filter(
        bout => bout.group === group && bout.round === number,
      );
      const matches = planned
        .filter(({round}) => round === number)
        .map(({sides}, i) => {
          const matchId = bouts?.[i]?.id;
          const match = matchId ? world.matches.get(matchId) : undefined;
          const origin = match && {
            id: match.id,
            state: match.state,
            schedule: (match as {schedule?: string}).schedule,
          };
          return {
            id: `${group}-${number}-${i + 1}`,
            bracketPlacement: i + 1,
            totalFactions: sides.length,
            origin,
          };
        });
      return {number, group, championshipId: tournament.id, matches};
    });
    return {items};
  });

  // The final of a bracket is the one round that is played otherwise.
  within('GET', '/championships/v2/championship/:id/configuration', tournament => {
    const {overview, tree} = matchConfigurationOf(tournament.mode);
    const matchConfiguration = {
      tree,
      overview: {...overview, round: {to_play: 3, label: {en: 'Best of 3'}}},
    };
    return {
      items:
        tournament.seed.type === 'bracket'
          ? [{group: 1, round: planOf(tournament).length, matchConfiguration}]
          : [],
    };
  });

  on('GET', '/match/v2/match', call => {
    const bouts = world.tournaments.get(call.query.get('entityId') ?? '').play?.bouts ?? [];
    const matches = bouts
      .filter(({round, group}) => passes(call, 'round', round) && passes(call, 'group', group))
      .flatMap(({id}) => (id ? world.matches.get(id) : []))
      .filter(({state}) => passes(call, 'state', state));
    return pageOf(matches.reverse(), call);
  });

  within('GET', '/championships-results/v1/championship/:id/results', ({play}, call) => {
    const groups = play?.results() ?? [];
    if (!call.query.has('limit')) return groups;
    const page = new Set<unknown>(
      pageOf(
        groups.flatMap((group): unknown[] => group.placements),
        call,
      ),
    );
    return groups
      .map(({bounds, placements}) => ({
        bounds,
        placements: placements.filter(placement => page.has(placement)),
      }))
      .filter(({placements}) => placements.length > 0);
  });
}

function addStandings(on: On, within: Within, world: World): void {
  type Board = ReturnType<ReturnType<typeof standingsOf>['groups']>[number];
  const paged = ({leaderboard, rankings}: Board, call: Call) => ({
    leaderboard,
    rankings: pageOf(rankings, call),
  });

  within('GET', `${RANKING}/championship/:id`, (tournament, call) =>
    pageOf(standingsOf(world, tournament).groups(), call),
  );
  within('GET', `${RANKING}/championship/:id/:who`, (tournament, call) => {
    const {who = ''} = call.params;
    const {teamId} =
      tournament.entries.all.find(entry => [entry.teamId, ...playersOf(entry)].includes(who)) ?? {};
    const {groups, matches} = standingsOf(world, tournament);
    const rankings = [...groups(), ...matches()].flatMap(board => board.rankings);
    return pageOf(
      rankings.filter(({placement}) => placement.entity_id === teamId),
      call,
    );
  });
  within('GET', `${RANKING}/championship/:id/:group/:round/:placement`, (tournament, call) => {
    const {group, round, placement} = call.params;
    const [board] = standingsOf(world, tournament).matches(
      bout => [bout.group, bout.round, bout.placement].join() === [group, round, placement].join(),
    );
    return paged(found(board), call);
  });
  on('GET', `${RANKING}/:leaderboardId`, call => {
    const {leaderboardId = ''} = call.params;
    const {groups, matches} = standingsOf(
      world,
      found(world.tournaments.all()[tournamentNumberOf(leaderboardId) - 1]).wake(),
    );
    return paged(
      found([...groups(), ...matches()].find(({leaderboard}) => leaderboard.id === leaderboardId)),
      call,
    );
  });
  within('GET', '/leaderboard/v1/standings/:id', (tournament, call) => {
    const segment = Number(call.query.get('segment') ?? 1);
    return standingsOf(world, tournament).matches(
      ({group, round, placement}) =>
        passes(call, 'group', group) &&
        passes(call, 'round', round) &&
        Math.ceil(placement / SEGMENT) === segment,
    );
  });
}
