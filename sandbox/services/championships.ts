/*
 * Exposes the tournaments of `world` over HTTP: entries, memberships, join queues, screenings,
 * rounds, results and standings. One function per topic adds its routes through helpers that wrap
 * the handler for login and, for tournament routes, look up the tournament in the path. Handlers
 * keep no state of their own: they read or change the world's objects and build the answer anew
 * for each request. Missing objects end in a 404 through `requireFound`, and long lists are cut by
 * `getPage`.
 */
import {type ApiRequest, HttpError, type Router} from '../http';
import {getMatchConfiguration, getPlan} from '../world/tournaments/createTournamentRecord';
import type {TournamentEntry} from '../world/tournaments/entries';
import {getLineUpPlayerIds} from '../world/tournaments/lineUp';
import {createStandings, getTournamentNumber} from '../world/tournaments/standings';
import type {Tournament} from '../world/tournaments/tournament';
import type {World} from '../world/world';
import {createRequireAuth} from './createRequireAuth';
import {getPage} from './getPage';

/**
 * Routes built on this path rely on the parameter name `id`, because `addTournamentRoute` reads
 * `params.id`.
 */
const CHAMPIONSHIP_PATH = '/championships/v1/championship/:id';
const PROGRESS_PATH = '/screening/v1/screenings/:screeningId/users/:userId/progress';
const RANKING_PATH = '/leaderboard/v2/ranking';

/** The standings of a round are returned in segments, each with the results of several lobbies. */
const LOBBIES_PER_SEGMENT = 8;

/**
 * Every falsy value counts as missing, so this suits objects but not numbers or texts, where 0 or
 * an empty string would end in a 404.
 */
function requireFound<T>(value: T | undefined): T {
  if (!value) throw new HttpError(404, 'not_found', 'Not found');
  return value;
}

/**
 * Both `state=A,B` and `state[]=A&state[]=B` give the list A, B. If both forms are present, the
 * plain one wins. An absent parameter gives an empty list, but `state=` gives a list with one
 * empty text, which then matches hardly anything.
 */
const getListParam = ({query}: ApiRequest, name: string) =>
  query.get(name)?.split(',') ?? query.getAll(`${name}[]`);

/** Whether a value is listed in a query parameter. Without that parameter, every value matches. */
const matchesParam = (request: ApiRequest, name: string, value: unknown) =>
  getListParam(request, name).length === 0 || getListParam(request, name).includes(String(value));

/** Adds the tournament services. They usually require a login and return a `payload`. */
export function addChampionshipServices(router: Router, world: World): void {
  const addRoute: AddRoute = (method, path, handler) =>
    router.addRoute(method, path, createRequireAuth(world)(handler));
  // The tournament is looked up inside the handler, so this happens anew for each request and only
  // after the wrapper has let the request through.
  const addTournamentRoute: AddTournamentRoute = (method, path, handler) =>
    addRoute(method, path, request => handler(world.tournaments.get(request.params.id), request));

  // Requires no login, because an invitation shows its tournament before the player signs in.
  router.get(CHAMPIONSHIP_PATH, ({params}) => ({
    body: {payload: world.tournaments.get(params.id).record},
  }));
  addSubscriptionRoutes(addTournamentRoute, world);
  addMembershipRoutes(addRoute, world);
  addJoinQueueRoutes(addTournamentRoute, world);
  addScreeningRoutes(addRoute, world);
  addRoundRoutes(addRoute, addTournamentRoute, world);
  addStandingRoutes(addRoute, addTournamentRoute, world);
}

/**
 * Handlers of this kind return plain data, whereas those passed to `router.get` return a response
 * with a `body`.
 */
type AddRoute = (method: string, path: string, handler: (request: ApiRequest) => unknown) => void;
/**
 * The path must contain `:id`, as the handler receives the tournament with that ID.
 */
type AddTournamentRoute = (
  method: string,
  path: string,
  handler: (tournament: Tournament, request: ApiRequest) => unknown,
) => void;

/**
 * Covers the life of an entry, from joining through changes and check-in to leaving. Whoever sends
 * the request is passed to `entries` as the acting player.
 */
function addSubscriptionRoutes(addTournamentRoute: AddTournamentRoute, world: World): void {
  const subscriptionPath = `${CHAMPIONSHIP_PATH}/subscription`;
  /** Adds a route that may change the entry in its path, and returns the updated entry. */
  const addEntryRoute = (
    method: string,
    path: string,
    change?: (tournament: Tournament, entry: TournamentEntry, request: ApiRequest) => void,
  ) =>
    addTournamentRoute(method, path, (tournament, request) => {
      // The search covers only the entries of this tournament. An ID from another one ends in a
      // 404 before `change` runs.
      const entry = requireFound(tournament.entries.find(request.params.entryId));
      change?.(tournament, entry, request);
      // The entry is converted after the change, so the answer shows the new state. A DELETE
      // returns nothing, even if it only removed one member and the entry still exists.
      return method === 'DELETE' ? undefined : tournament.entries.toSubscription(entry);
    });
  // Three routes share this function, so what is changed depends on the request's body and not on
  // the path.
  const updateEntry = ({entries}: Tournament, entry: TournamentEntry, request: ApiRequest) =>
    entries.update(entry, world.authenticate(request), request.body);

  addTournamentRoute('GET', subscriptionPath, ({entries}, request) => ({
    items: getPage(entries.allEntries, request).map(entry => entries.toSubscription(entry)),
  }));
  // The path names a player here, not an entry, and the answer is the entry of the team they
  // belong to.
  addTournamentRoute('GET', `${subscriptionPath}/user/:userId`, ({entries}, {params}) =>
    entries.toSubscription(requireFound(entries.findByPlayer(params.userId ?? ''))),
  );
  addTournamentRoute('POST', `${subscriptionPath}/:teamId`, ({entries}, request) =>
    entries.toSubscription(
      entries.join(world.authenticate(request), request.params.teamId ?? '', request.body),
    ),
  );
  // Without a `change`, the route only looks up and returns the entry.
  addEntryRoute('GET', `${subscriptionPath}/team/:entryId`);
  addEntryRoute('PUT', `${subscriptionPath}/:entryId`, updateEntry);
  addEntryRoute('PUT', `${subscriptionPath}/:entryId/captain`, updateEntry);
  addEntryRoute(
    'PATCH',
    '/championships/v2/championships/:id/subscriptions/:entryId/members',
    updateEntry,
  );
  addEntryRoute('POST', `${subscriptionPath}/:entryId/checkin`, ({entries}, entry, request) =>
    entries.checkIn(entry, world.authenticate(request)),
  );
  addEntryRoute('DELETE', `${subscriptionPath}/:entryId`, ({entries}, entry, request) =>
    entries.leave(entry, world.authenticate(request)),
  );
  addEntryRoute(
    'DELETE',
    `${subscriptionPath}/team/:entryId/members/:userId`,
    ({entries}, entry, request) =>
      entries.removePlayer(entry, world.authenticate(request), request.params.userId ?? ''),
  );
  addTournamentRoute(
    'GET',
    '/competition-signup/v1/CHAMPIONSHIP/:id/registrations/:entryId',
    ({entries}, {params}) => entries.toRegistration(requireFound(entries.find(params.entryId))),
  );
}

function addMembershipRoutes(addRoute: AddRoute, world: World): void {
  // Builds one membership for each entry of the player. `championshipStatus` is coarse: `finished`
  // and `cancelled` are kept, and any other status becomes `inProgress`. The exact status is still
  // found in `championship.status`.
  const getMemberships = (userId = '') =>
    world.tournaments
      .getPlayerEntries(userId)
      .map(({tournament: {seed, mode, status, start, entryCount}, entry}) => {
        const {id, name, game, type, slots} = seed;
        return {
          id: `${entry.id}/${userId}`,
          user: {id: userId},
          teamId: entry.teamId,
          championshipStatus:
            status === 'finished' || status === 'cancelled' ? status : 'inProgress',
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
            currentSubscriptions: entryCount,
          },
        };
      });
  addRoute('GET', '/championships/v1/membership/user/:userId', request => {
    // Both status parameters are compared with the coarse status, so `inProgress` finds all
    // tournaments that are neither finished nor cancelled. Filtering comes before paging, or pages
    // would have gaps.
    const memberships = getMemberships(request.params.userId).filter(
      ({championshipStatus: status, championship}) =>
        matchesParam(request, 'championshipStatus', status) &&
        matchesParam(request, 'status', status) &&
        matchesParam(request, 'games', championship.game),
    );
    return {items: getPage(memberships, request)};
  });
  addRoute('GET', `${CHAMPIONSHIP_PATH}/membership/:userId`, ({params}) =>
    requireFound(
      getMemberships(params.userId).find(({championship}) => championship.id === params.id),
    ),
  );
}

/**
 * A tournament may have no join queue. Each route handles that with `requireFound` or `?.`, so
 * that it ends in a 404.
 */
function addJoinQueueRoutes(addTournamentRoute: AddTournamentRoute, world: World): void {
  const queuePath = `${CHAMPIONSHIP_PATH}/queue`;
  addTournamentRoute('GET', queuePath, ({queue}) => requireFound(queue).record);
  // Without a queue, `?.` skips the arguments too, so `authorizeOwner` isn't called and the 404
  // follows directly.
  addTournamentRoute('GET', `${queuePath}/entry`, ({queue}, request) =>
    requireFound(
      queue?.getEntry(world.authorizeOwner(request, request.query.get('userId') ?? '').id),
    ),
  );
  // Only the first of the given `users` joins. If the body or the list is missing,
  // `authorizeOwner` gets an empty ID.
  addTournamentRoute('POST', `${queuePath}/entry`, ({queue}, request) =>
    requireFound(queue).join(world.authorizeOwner(request, request.body?.users?.[0] ?? '').id),
  );
  addTournamentRoute('DELETE', `${queuePath}/entry/:entryId`, ({queue}, request) => {
    const {id} = world.authenticate(request);
    // Players can only leave with the ID of their own current entry. For an outdated ID or one of
    // another player, the condition gives undefined, and `requireFound` throws before `leave` is
    // called.
    requireFound(queue?.getEntry(id)?.id === request.params.entryId ? queue : undefined).leave(id);
  });
  addTournamentRoute('GET', `${queuePath}/match/:matchId`, ({queue}, request) =>
    requireFound(queue).getProposal(request.params.matchId ?? '', world.authenticate(request).id),
  );
  addTournamentRoute('PUT', `${queuePath}/match/:matchId`, ({queue}, request) =>
    requireFound(queue).accept(request.params.matchId ?? '', world.authenticate(request).id),
  );
}

function addScreeningRoutes(addRoute: AddRoute, world: World): void {
  // A screening is found by searching all tournaments, because its path doesn't name the
  // tournament. Those without a screening don't match.
  const getScreening = ({params}: ApiRequest) =>
    requireFound(
      world.tournaments
        .getAllTournaments()
        .find(({screening}) => screening?.id === params.screeningId)?.screening,
    );
  const addProgressRoute = (
    method: string,
    path: string,
    change?: (
      screening: ReturnType<typeof getScreening>,
      playerId: string,
      request: ApiRequest,
    ) => void,
  ) =>
    addRoute(method, PROGRESS_PATH + path, request => {
      // The owner is checked before anything else, so a request that fails here changes no
      // progress. The ID used from here on is the one that `authorizeOwner` returns.
      const {id} = world.authorizeOwner(request, request.params.userId);
      change?.(getScreening(request), id, request);
      // The record is made after the change, so each of these routes answers with the current
      // progress.
      return getScreening(request).toProgressRecord(id);
    });
  addRoute('GET', '/screening/v1/screenings/:screeningId', request => getScreening(request).record);
  addProgressRoute('GET', '');
  addProgressRoute('POST', '', (screening, id) => screening.start(id));
  addProgressRoute('PATCH', '', (screening, id) => screening.complete(id));
  addProgressRoute('POST', '/refresh', (screening, id) => screening.refresh(id));
  addProgressRoute('PATCH', '/steps/:stepId', (screening, id, {params}) =>
    screening.completeStep(id, params.stepId ?? ''),
  );
}

function addRoundRoutes(
  addRoute: AddRoute,
  addTournamentRoute: AddTournamentRoute,
  world: World,
): void {
  addTournamentRoute('GET', `${CHAMPIONSHIP_PATH}/group/:group`, (tournament, request) => {
    const group = Number(request.params.group);
    // The answer is built from the plan and not from the played matches, so planned rounds appear
    // even if they have no match yet. A group that isn't a number becomes NaN, matches nothing and
    // gives an empty list.
    const planned = getPlan(tournament)
      .flat()
      .filter(pairing => pairing.group === group);
    // The set keeps each round once, in the order of the plan. Pairings of the rounds 1, 1 and 2
    // give 1, 2, and `round=2` leaves only 2.
    const rounds = [...new Set(planned.map(({round}) => round))].filter(round =>
      matchesParam(request, 'round', round),
    );
    const items = rounds.map(number => {
      // Planned pairings and played matches are joined by position: the second pairing of a round
      // belongs to the second match found here. Both lists must therefore keep the same order
      // within a group and round.
      const playedMatches = tournament.play?.matches.filter(
        match => match.group === group && match.round === number,
      );
      const matches = planned
        .filter(({round}) => round === number)
        .map(({sides}, i) => {
          const matchId = playedMatches?.[i]?.id;
          const match = matchId ? world.matches.get(matchId) : undefined;
          // Only a pairing whose match has an ID gets an `origin`; for the others it stays
          // undefined.
          const origin = match && {
            id: match.id,
            state: match.state,
            schedule: (match as {schedule?: string}).schedule,
          };
          // The second pairing of round 3 in group 1 gets the ID `1-3-2` and the placement 2.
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

  // Only the final of a bracket has a configuration of its own: "Best of 3".
  addTournamentRoute('GET', '/championships/v2/championship/:id/configuration', tournament => {
    const {overview, tree} = getMatchConfiguration(tournament.mode);
    const matchConfiguration = {
      tree,
      overview: {...overview, round: {to_play: 3, label: {en: 'Best of 3'}}},
    };
    // The length of the plan serves as the number of the final round, so a bracket of four rounds
    // gives `round: 4`. Other types of tournaments get an empty list.
    return {
      items:
        tournament.seed.type === 'bracket'
          ? [{group: 1, round: getPlan(tournament).length, matchConfiguration}]
          : [],
    };
  });

  addRoute('GET', '/match/v2/match', request => {
    const roundMatches =
      world.tournaments.get(request.query.get('entityId') ?? '').play?.matches ?? [];
    // Round and group are known from the tournament, but the state only from the match itself, so
    // it is filtered after the lookup. Entries without a match ID vanish, because `flatMap` adds
    // nothing for an empty array.
    const matches = roundMatches
      .filter(
        ({round, group}) =>
          matchesParam(request, 'round', round) && matchesParam(request, 'group', group),
      )
      .flatMap(({id}) => (id ? world.matches.get(id) : []))
      .filter(({state}) => matchesParam(request, 'state', state));
    // This puts the last matches first. `reverse` works in place, but only on the array that
    // `filter` has just made, so the tournament's own list keeps its order.
    return getPage(matches.reverse(), request);
  });

  addTournamentRoute(
    'GET',
    '/championships-results/v1/championship/:id/results',
    ({play}, request) => {
      const groups = play?.getResults() ?? [];
      if (!request.query.has('limit')) return groups;
      // A page counts placements across all groups. With two groups of four, a page with the first
      // five keeps the whole first group and one placement of the second; groups left empty are
      // dropped. The set compares by identity, so it must hold the same objects as `placements`.
      const page = new Set<unknown>(
        getPage(
          groups.flatMap((group): unknown[] => group.placements),
          request,
        ),
      );
      return groups
        .map(({bounds, placements}) => ({
          bounds,
          placements: placements.filter(placement => page.has(placement)),
        }))
        .filter(({placements}) => placements.length > 0);
    },
  );
}

function addStandingRoutes(
  addRoute: AddRoute,
  addTournamentRoute: AddTournamentRoute,
  world: World,
): void {
  // The type is taken from the group standings, but `getRankingsPage` also receives match
  // standings, so both kinds need the same shape.
  type Board = ReturnType<ReturnType<typeof createStandings>['getGroupStandings']>[number];
  const getRankingsPage = ({leaderboard, rankings}: Board, request: ApiRequest) => ({
    leaderboard,
    rankings: getPage(rankings, request),
  });

  // Paging applies to the boards here, while `getRankingsPage` pages the rankings within one
  // board.
  addTournamentRoute('GET', `${RANKING_PATH}/championship/:id`, (tournament, request) =>
    getPage(createStandings(world, tournament).getGroupStandings(), request),
  );
  addTournamentRoute('GET', `${RANKING_PATH}/championship/:id/:who`, (tournament, request) => {
    const {who = ''} = request.params;
    // `who` can be the ID of a team or of a player in its line-up; both lead to the team. If
    // nobody is found, `teamId` is undefined and no ranking with an `entity_id` matches.
    const {teamId} =
      tournament.entries.allEntries.find(entry =>
        [entry.teamId, ...getLineUpPlayerIds(entry)].includes(who),
      ) ?? {};
    // The two methods are taken out of their object here, so they must not depend on `this`.
    const {getGroupStandings, getMatchStandings} = createStandings(world, tournament);
    const rankings = [...getGroupStandings(), ...getMatchStandings()].flatMap(
      board => board.rankings,
    );
    return getPage(
      rankings.filter(({placement}) => placement.entity_id === teamId),
      request,
    );
  });
  addTournamentRoute(
    'GET',
    `${RANKING_PATH}/championship/:id/:group/:round/:placement`,
    (tournament, request) => {
      const {group, round, placement} = request.params;
      // The path holds texts and the match holds numbers, so both sides are joined to text first.
      // Group 1, round 2 and placement 3 are compared as `1,2,3`. Only the first matching board is
      // used.
      const [board] = createStandings(world, tournament).getMatchStandings(
        match =>
          [match.group, match.round, match.placement].join() === [group, round, placement].join(),
      );
      return getRankingsPage(requireFound(board), request);
    },
  );
  addRoute('GET', `${RANKING_PATH}/:leaderboardId`, request => {
    const {leaderboardId = ''} = request.params;
    // The leaderboard's ID contains the number of its tournament, counted from 1, so number 3 is
    // found at index 2. A number beyond the list ends in a 404. The tournament comes straight from
    // the list here, so the route activates it before its standings are made.
    const {getGroupStandings, getMatchStandings} = createStandings(
      world,
      requireFound(
        world.tournaments.getAllTournaments()[getTournamentNumber(leaderboardId) - 1],
      ).activate(),
    );
    // The ID can belong to a group or a match, so both kinds of boards are searched.
    return getRankingsPage(
      requireFound(
        [...getGroupStandings(), ...getMatchStandings()].find(
          ({leaderboard}) => leaderboard.id === leaderboardId,
        ),
      ),
      request,
    );
  });
  addTournamentRoute('GET', '/leaderboard/v1/standings/:id', (tournament, request) => {
    const segment = Number(request.query.get('segment') ?? 1);
    // Segments count from 1. Placement 8 gives 8 / 8 = 1 and still belongs to segment 1, while 9 /
    // 8 = 1.125 is rounded up to segment 2.
    return createStandings(world, tournament).getMatchStandings(
      ({group, round, placement}) =>
        matchesParam(request, 'group', group) &&
        matchesParam(request, 'round', round) &&
        Math.ceil(placement / LOBBIES_PER_SEGMENT) === segment,
    );
  });
}
