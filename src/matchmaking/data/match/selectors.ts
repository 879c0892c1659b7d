/*
 * Selects a match by its id and derives what the screens need from it: labels, flags, times,
 * factions, scores and maps. `createMatchSelector` wraps a callback that gets the match found by
 * `selectMatch`, and `createMatchSelectorWithDefault` adds a fallback value. Lists and copies
 * built from factions, teams and maps are cached by their source objects, so they keep their
 * identity until the store replaces the source. This relies on stored objects never being changed
 * in place. Deadlines exist in two forms: the milliseconds left by the server's clock, and an end
 * time on the device's clock.
 */
import {createSelector, weakMapMemoize} from '@reduxjs/toolkit';
import type {RootState} from '#/app/rootReducer';
import {ensureArray} from '#/core/payloads';
import {getOwn} from '#/core/records';
import {createStableSelector} from '#/core/store/createStableSelector';
import {makeDerivedRecordSelector} from '#/core/store/recordStoreHelpers';
import {selectDeviceTime, selectServerTimeNow} from '#/core/time/serverTime';
import {GameModeType} from '#/games/data/modes/types';
import {getFactions, getProposingTeam, getReviewingTeam, isBye} from './factions';
import {numberToLetter} from './numberToLetter';
import {getDisplayedDeadline, getResponseDeadline} from './rescheduleDeadlines';
import {
  getCurrentResult,
  getRounds,
  getWinnerNamesByRound,
  NO_SCORES,
  summarizeManualResult,
} from './results';
import {
  type ConfiguredEntities,
  EntityType,
  type Faction,
  type FactionKey,
  type Match,
  type MatchOverview,
  MatchState,
  type Member,
  type Teams,
} from './types';

export interface MatchSelectorArgs {
  matchId?: string;
}

type MatchFactionArgs = MatchSelectorArgs & {factionKey?: FactionKey};

export const selectMatch = (state: RootState, {matchId}: MatchSelectorArgs): Match | undefined =>
  getOwn(state.matches.entities, matchId);

/**
 * The callbacks get the match and also the whole state, which those for times need to read the
 * clock.
 */
const createMatchSelector = makeDerivedRecordSelector(selectMatch);

/**
 * The default replaces undefined and null, but not `false` or 0, so callbacks can return the
 * result of an optional chain directly. It is created once for each selector, so a default object
 * would keep its identity between calls.
 */
const createMatchSelectorWithDefault = <T>(
  defaultValue: T,
  getValue: (match: Match, state: RootState) => T | undefined,
) => {
  const selectValue = createMatchSelector(getValue);
  return (state: RootState, args: MatchSelectorArgs): T => selectValue(state, args) ?? defaultValue;
};

/**
 * Returns the teams as stored, including players who have left. `selectMatchFaction` and
 * `selectMatchRosters` leave those players out.
 */
export const selectMatchTeams = createMatchSelector(match => match.teams);
export const selectMatchSpectators = createMatchSelector(match => match.spectators);
export const selectMatchVoting = createMatchSelector(match => match.voting);
export const selectClientCustom = createMatchSelector(match => match.clientCustom);
export const selectMatchGame = createMatchSelector(match => match.game);
export const selectMatchRegion = createMatchSelector(match => match.region);
export const selectMatchOrganizerId = createMatchSelector(match => match.organizerId);
export const selectMatchSkillFeedback = createMatchSelector(match => match.skillFeedback);
export const selectMatchPlacementConfig = createMatchSelector(match => match.placementConfig);
export const selectMatchRound = createMatchSelector(match => match.round);
/** Returns the links to recordings of the match. */
export const selectDemos = createMatchSelector(match => match.demoURLs);
export const selectMatchEntity = createMatchSelector(match => match.entity);
export const selectMatchEntityCustom = createMatchSelector(match => match.entityCustom);
export const selectMatchBracketPlacement = createMatchSelector(
  match => match.entityCustom?.bracketPlacement,
);
export const selectMatchEntityRound = createMatchSelector(match => match.entityCustom?.round);
export const selectMatchState = createMatchSelector(match => match.state);
export const selectMatchStates = createMatchSelector(match => match.states);
export const selectMatchStatus = createMatchSelector(match => match.status);
export const selectMatchResults = createMatchSelector(match => match.results);
export const selectMatchSubstitution = createMatchSelector(match => match.substitution);
export const selectMatchReScheduled = createMatchSelector(match => match.reSchedule);
export const selectMatchCheckIn = createMatchSelector(match => match.checkIn);
export const selectMatchCheckedIn = createMatchSelector(match => match.checkIn?.checkedIn);
export const selectMatchCaptainPick = createMatchSelector(match => match.captainPick);
export const selectMatchCaptainPickPlayerPool = createMatchSelector(
  match => match.captainPick?.pool,
);
export const selectMatchCaptainPickStep = createMatchSelector(match => match.captainPick?.step);
export const selectMatchCaptainPickTurnEndTime = createMatchSelector(
  match => match.captainPick?.turnEndTime,
);
export const selectMatchManualResult = createMatchSelector(match => match.manualResult);
export const selectMatchManualResultResults = createMatchSelector(
  match => match.manualResult?.results,
);
export const selectMatchManualResultEndTime = createMatchSelector(
  match => match.manualResult?.endTime,
);
export const selectMatchManualResultsAgrees = createMatchSelector(
  match => match.manualResult?.agrees,
);

// Game mode

export const selectMatchCustomOverview = createMatchSelector(match => match.matchCustom?.overview);

/**
 * `getValue` runs only if there is an overview, so the callbacks can destructure it without a
 * check. Fields within the overview can still be missing, hence their optional chains.
 */
const createOverviewSelector = <T>(getValue: (overview: MatchOverview) => T) =>
  createMatchSelector(({matchCustom}) =>
    matchCustom?.overview ? getValue(matchCustom.overview) : undefined,
  );

export const selectMatchRoundsToPlay = createOverviewSelector(({round}) => round?.to_play);
export const selectMatchRoundsToWin = createOverviewSelector(({round}) => round?.to_win);
export const selectMatchRoundBestOf = createOverviewSelector(({round}) => round?.best_of);
export const selectMatchRoundLabel = createOverviewSelector(({round}) => round?.label?.en);
export const selectMatchGameModeLabel = createOverviewSelector(({label}) => label?.en);
export const selectMatchFinishedTypeLabel = createOverviewSelector(
  overview => overview.match_finished_type?.label?.en,
);
export const selectMatchConfigurationTypeLabel = createOverviewSelector(
  overview => overview.match_configuration_type?.label?.en,
);
/**
 * Takes the largest of the three numbers: `to_win` 2 and `best_of` 3 without `to_play` give 3. A
 * missing field or 0 counts as 1, because a single undefined argument would turn the result of
 * `Math.max` into NaN.
 */
export const selectMatchBestOf = createMatchSelectorWithDefault(1, ({matchCustom}) => {
  const {to_play, to_win, best_of} = matchCustom?.overview?.round ?? {};
  return Math.max(to_play || 1, to_win || 1, best_of || 1);
});

/**
 * An unknown size counts as 0, so such a match is neither 1v1 nor a match with teams. The two
 * selectors below are therefore not opposites.
 */
const getTeamSize = ({matchCustom}: Match): number => matchCustom?.overview?.team_size ?? 0;

export const selectMatchIs1v1 = createMatchSelectorWithDefault(
  false,
  match => getTeamSize(match) === 1,
);
export const selectMatchIsWithTeams = createMatchSelectorWithDefault(
  false,
  match => getTeamSize(match) > 1,
);
export const selectMatchIsFFA = createMatchSelectorWithDefault(
  false,
  match => match.matchCustom?.overview?.game_type === GameModeType.Ffa,
);

// Match type and status

export const selectMatchEntityGroup = createMatchSelector(({entityCustom}) =>
  entityCustom?.group ? numberToLetter(entityCustom.group) : undefined,
);
/**
 * Looks only at the first faction and at its stored roster, so a player who has left still counts.
 * A roster of two with one leaver isn't solo.
 */
export const selectMatchIsSolo = createMatchSelectorWithDefault(
  false,
  ({teams}) => Object.values(teams ?? {})[0]?.roster?.length === 1,
);
/**
 * Has no default, so a match whose teams are still unknown can be told apart from one that is no
 * bye.
 */
export const selectMatchIsBye = createMatchSelector(({teams}) => teams && isBye(teams));
/**
 * Both conditions are needed: a championship match without Elo isn't reported as unranked.
 */
export const selectIsUnrankedMatch = createMatchSelectorWithDefault(
  false,
  ({calculateElo, entity}) => !calculateElo && entity?.type === EntityType.Matchmaking,
);
export const selectIsMatchSuper = createMatchSelectorWithDefault(false, match =>
  match.tags?.includes('super'),
);

/**
 * Each state that isn't listed here counts as ongoing in `selectIsMatchOngoing`, even those before
 * the start such as `READY`. A new final state has to be added to this list.
 */
const ENDED_STATES: readonly MatchState[] = [
  MatchState.Finished,
  MatchState.Cancelled,
  MatchState.Aborted,
];

/**
 * A match without a state isn't ongoing: the callback returns undefined, and the default applies.
 */
export const selectIsMatchOngoing = createMatchSelectorWithDefault(
  false,
  ({state}) => state && !ENDED_STATES.includes(state),
);

/**
 * An upper limit for valid counts. The check-in renders a tile for each player, so a huge number
 * would crash the app.
 */
const MAX_PLAYERS = 1000;
/** Ignores invalid counts from the service, so that players can still accept the match. */
const toPlayerCount = (value: unknown): number | undefined =>
  typeof value === 'number' && Number.isInteger(value) && value >= 0 && value <= MAX_PLAYERS
    ? value
    : undefined;
/**
 * An invalid count becomes undefined and then the default 0. For example, -1, 2.5, 1001 and the
 * string `10` all give 0, while 10 stays 10.
 */
export const selectMatchCheckInTotalPlayers = createMatchSelectorWithDefault(0, match =>
  toPlayerCount(match.checkIn?.totalPlayers),
);
export const selectMatchCheckInTotalCheckedIn = createMatchSelectorWithDefault(0, match =>
  toPlayerCount(match.checkIn?.totalCheckedIn),
);
/**
 * `step` is the index of the current turn in `order`: step 0 of `['faction2']` gives `faction2`. A
 * missing step becomes -1, which matches no entry, so the result is undefined instead of the first
 * faction.
 */
export const selectMatchCaptainPickCurrentPickingFaction = createMatchSelector(
  ({captainPick}) => captainPick?.order?.[captainPick.step ?? -1],
);
/**
 * `filter` drops a missing part, so an `ip` without a `port` is returned without a trailing colon.
 */
export const selectServerAddress = createMatchSelector(({clientCustom}) => {
  const server = clientCustom?.server;
  return server && [server.ip, server.port].filter(Boolean).join(':');
});

// Times. The time left until a deadline is calculated with the server's clock, because the server
// enforces the deadlines.

const parseTime = (time?: string): number => Date.parse(time ?? '');
/**
 * A missing time stays undefined, but text that isn't a date still gives NaN.
 */
const parseOptionalTime = (time?: string): number | undefined =>
  time ? parseTime(time) : undefined;
/**
 * Both times are in milliseconds. The result becomes negative once the deadline has passed, and
 * nothing here limits it to 0.
 */
const getRemainingMs = (state: RootState, end: number): number => end - selectServerTimeNow(state);

/**
 * This and the next three selectors return timestamps as the service sent them, without the
 * conversion to the device's clock that the countdown deadlines below get.
 */
export const selectMatchCreatedAt = createMatchSelector(match =>
  parseOptionalTime(match.createdAt),
);
export const selectMatchStartedAt = createMatchSelector(match =>
  parseOptionalTime(match.startedAt),
);
export const selectMatchFinishedAt = createMatchSelector(match =>
  parseOptionalTime(match.finishedAt),
);
export const selectMatchScheduledAt = createMatchSelector(match =>
  parseOptionalTime(match.schedule),
);

export const selectMatchCheckInRemainingTime = createMatchSelector(
  ({checkIn}, state) => checkIn && getRemainingMs(state, parseTime(checkIn.endTime)),
);
/**
 * Undefined means that no turn has an end time, whereas 0 or less means that the turn is over.
 */
export const selectMatchCaptainPickTimeLeftToPick = createMatchSelector(({captainPick}, state) =>
  captainPick?.turnEndTime ? getRemainingMs(state, parseTime(captainPick.turnEndTime)) : undefined,
);
/**
 * Unlike the time left to pick, a missing end time gives 0 here, so callers can't tell it apart
 * from a deadline that is just being reached.
 */
export const selectMatchManualResultTimeLeftToReview = createMatchSelectorWithDefault(
  0,
  ({manualResult}, state) =>
    manualResult?.endTime ? getRemainingMs(state, parseTime(manualResult.endTime)) : 0,
);
export const selectMatchSubstitutionTimeLeftToChoose = createMatchSelectorWithDefault(
  0,
  ({substitution}, state) =>
    substitution ? getRemainingMs(state, parseTime(substitution.endTime)) : 0,
);
/**
 * `timeToConnect` is in seconds, so it is multiplied by 1000 before it is added. With a start at
 * 10:09:00 and 300 seconds, the deadline is 10:14:00, and 240000 ms are left at 10:10:00. A limit
 * of 0 counts as no limit and gives undefined.
 */
export const selectTimeLeftToConnect = createMatchSelector(
  ({configuredAt, timeToConnect}, state) =>
    configuredAt && timeToConnect
      ? getRemainingMs(state, parseTime(configuredAt) + timeToConnect * 1000)
      : undefined,
);

// Deadlines for countdowns, converted to the phone's clock. The time left changes constantly, but a
// deadline doesn't, so store updates don't restart a countdown. Invalid times become undefined.

const getDeviceEndTime = (state: RootState, end: number): number | undefined =>
  selectDeviceTime(state, end) || undefined;

/**
 * Needs no check for a missing check-in, because `getDeviceEndTime` uses `||`, which turns NaN
 * into undefined. `??` would let NaN through.
 */
export const selectMatchCheckInEnd = createMatchSelector(({checkIn}, state) =>
  getDeviceEndTime(state, parseTime(checkIn?.endTime)),
);
/**
 * Has to use the same sum as `selectTimeLeftToConnect`, or the countdown and the remaining time
 * would disagree. The check keeps a limit of 0 from becoming a deadline at `configuredAt`.
 */
export const selectTimeToConnectEnd = createMatchSelector(({configuredAt, timeToConnect}, state) =>
  timeToConnect
    ? getDeviceEndTime(state, parseTime(configuredAt) + timeToConnect * 1000)
    : undefined,
);
export const selectCaptainPickTurnEnd = createMatchSelector(({captainPick}, state) =>
  getDeviceEndTime(state, parseTime(captainPick?.turnEndTime)),
);
export const selectSubstitutionEnd = createMatchSelector(({substitution}, state) =>
  getDeviceEndTime(state, parseTime(substitution?.endTime)),
);
export const selectManualResultReviewEnd = createMatchSelector(({manualResult}, state) =>
  getDeviceEndTime(state, parseTime(manualResult?.endTime)),
);

/**
 * True as long as nobody has proposed a time, which includes a match without any reschedule data.
 */
export const selectMatchReScheduledIsPropose = createMatchSelectorWithDefault(
  true,
  ({reSchedule}) => !reSchedule?.counterPropose && !reSchedule?.propose,
);
/**
 * A single entry in `agreed` is enough; the selector doesn't compare the number of entries with
 * the number of teams.
 */
export const selectMatchReScheduledIsProposalAgreed = createMatchSelectorWithDefault(
  false,
  ({reSchedule}) => Boolean(reSchedule?.agreed?.length),
);
/**
 * Uses the deadline for the answer, which can differ from the displayed one below. For a match at
 * 12:00 with the proposed time 11:30 and the end time 11:45, the answer is due by 11:30, but 11:29
 * is shown.
 */
export const selectMatchReScheduledRemainingTime = createMatchSelectorWithDefault(
  0,
  ({reSchedule}, state) =>
    reSchedule ? getRemainingMs(state, getResponseDeadline(reSchedule)) : 0,
);
export const selectMatchReScheduleEndTime = createMatchSelector(
  ({reSchedule}) => reSchedule && getDisplayedDeadline(reSchedule),
);

// Factions and players

const isStillInMatch = ({hasLeft}: Member): boolean => !hasLeft;

/**
 * Cached by the faction object. Without the cache, each call would return a new copy, and
 * `selectMatchFactionWithResult` would recalculate every time. Substitutes and coaches are kept as
 * they are, and a missing roster becomes an empty list.
 */
const removeLeavers = weakMapMemoize((faction: Faction) => ({
  ...faction,
  roster: (faction.roster ?? []).filter(isStillInMatch),
}));

/**
 * Joins the rosters of the factions into one list and then removes leavers. The cache uses the
 * `teams` object as its key, so a change elsewhere in the match keeps the list.
 */
const getPresentPlayers = weakMapMemoize((teams: Teams) =>
  getFactions(teams)
    .flatMap(({roster}) => roster ?? [])
    .filter(isStillInMatch),
);

/**
 * One shared list, because a new `[]` from each call of `selectSubstitutes` would look like a
 * change to subscribers. It must never be modified.
 */
const NO_MEMBERS: Member[] = [];

export const selectMatchRosters = createMatchSelector(
  ({teams}) => teams && getPresentPlayers(teams),
);

/**
 * Returns a cached copy without leavers, so the result is never identical to the stored faction
 * that `selectMatchFactionById` returns.
 */
export const selectMatchFaction = (state: RootState, {matchId, factionKey}: MatchFactionArgs) => {
  const faction = selectMatchTeams(state, {matchId})?.[factionKey ?? ''];
  return faction ? removeLeavers(faction) : undefined;
};

/**
 * The check for undefined comes first because `find` would otherwise match a faction that has no
 * id.
 */
export const selectMatchFactionById = (
  state: RootState,
  {matchId, factionId}: MatchSelectorArgs & {factionId?: string},
): Faction | undefined =>
  factionId === undefined
    ? undefined
    : getFactions(selectMatchTeams(state, {matchId})).find(({id}) => id === factionId);

export const selectMatchFactionCoach = (
  state: RootState,
  {matchId, factionKey}: MatchFactionArgs,
) => selectMatchTeams(state, {matchId})?.[factionKey ?? '']?.coaches?.[0];

/**
 * True for the leader of either side. It compares only `leader`, so the captain doesn't have to be
 * in the roster.
 */
export const selectUserIsCaptain = (
  state: RootState,
  {matchId, userId}: MatchSelectorArgs & {userId: string},
): boolean => getFactions(selectMatchTeams(state, {matchId})).some(({leader}) => leader === userId);

export const selectTeamNameByFaction = (
  state: RootState,
  {matchId, faction}: MatchSelectorArgs & {faction?: FactionKey},
) => selectMatchTeams(state, {matchId})?.[faction ?? '']?.name;

export const selectSubstitutes = (
  state: RootState,
  {matchId, faction}: MatchSelectorArgs & {faction?: FactionKey},
) => selectMatchTeams(state, {matchId})?.[faction ?? '']?.substitutes ?? NO_MEMBERS;

// Results

export const selectMatchResult = createMatchSelector(getCurrentResult);
/** Returns the rounds reported by the game or, if there are none, those reported by a captain. */
export const selectMatchRounds = createMatchSelector(
  ({results, manualResult}) => getRounds(results) ?? getRounds(manualResult?.results),
);
/**
 * Reads the same result as `selectMatchResult`, so the winner and the scores always belong
 * together.
 */
export const selectMatchWinner = createMatchSelector(match => getCurrentResult(match)?.winner);

/**
 * Undefined without a manual result. As soon as `results` is set, the state changes from `submit`
 * to `review`, and even an empty list counts as set.
 */
export const selectMatchManualResultState = createMatchSelector(
  ({manualResult}) => manualResult && (manualResult.results ? 'review' : 'submit'),
);
export const selectMatchManualResultIsSetByAdmin = createMatchSelectorWithDefault(
  false,
  match => match.manualResult?.blocked,
);
export const selectMatchManualResultsProposalTeam = createMatchSelector(getProposingTeam);
export const selectMatchManualResultsReviewTeam = createMatchSelector(getReviewingTeam);
export const selectMatchManualResultSummary = createMatchSelector(({manualResult}) =>
  manualResult?.results ? summarizeManualResult(manualResult.results) : undefined,
);

/**
 * The current result of the match takes precedence over the summary of the captain's report, and
 * the shared `NO_SCORES` is the last resort.
 */
export const selectMatchTeamScores = (state: RootState, args: MatchSelectorArgs) => {
  const result = selectMatchResult(state, args) ?? selectMatchManualResultSummary(state, args);
  // Checks the result and not its `factions`, so a result without scores gives undefined instead
  // of 0:0.
  return result ? result.factions : NO_SCORES;
};

/**
 * Recalculates only if the key, the faction or the result has changed. This works because
 * `selectMatchFaction` returns the same copy for an unchanged faction.
 */
export const selectMatchFactionWithResult = createSelector(
  [
    (_: RootState, args: MatchFactionArgs) => args.factionKey,
    selectMatchFaction,
    selectMatchResult,
  ],
  (factionKey, faction, result) => {
    // Without a key, a result or a score for this side, the faction is returned as it is, without
    // the fields `score` and `isWinner`.
    const score = factionKey && result?.factions?.[factionKey];
    if (!faction || !score) return faction;
    // If the result has no winner, `isWinner` is false for both sides.
    return {...faction, score: score.score, isWinner: result.winner === factionKey};
  },
);

/**
 * Each call creates a selector with its own cache, so users that show different matches don't
 * share one.
 */
export const makeSelectResultWinnerNameByRound = () =>
  createSelector([selectMatchResults, selectMatchTeams], getWinnerNamesByRound);

/**
 * Creates a `makeSelect…` function for a state. The selector checks whether the match passes
 * through this state at some point.
 */
const selectHasMatchStateFactory = (matchState: MatchState) => () =>
  createMatchSelectorWithDefault(false, ({states}) => states?.includes(matchState));

/**
 * Looks for the state in the list `states`, not in the current `state`, so it can be true before
 * or after the manual result itself.
 */
export const makeSelectMatchHasManualResult = selectHasMatchStateFactory(MatchState.ManualResult);

// Maps and locations that are played if there is no vote

const getEntityRecords = (type: 'map' | 'location', {values}: ConfiguredEntities) =>
  ensureArray(values?.value ?? undefined).map(({guid, name, image_sm}) => ({
    guid,
    type,
    name,
    image: image_sm,
  }));

const getMaps = weakMapMemoize((map: ConfiguredEntities) => getEntityRecords('map', map));
/**
 * Cached for each pair of location and map objects. Locations come first, and `concat` creates a
 * new list, so the cached list of `getMaps` isn't changed.
 */
const getLocationsAndMaps = weakMapMemoize(
  (location: ConfiguredEntities, map: ConfiguredEntities) =>
    getEntityRecords('location', location).concat(getMaps(map)),
);

export const selectDefaultMap = createMatchSelector(({matchCustom}) => {
  const map = matchCustom?.tree?.map;
  return map && getMaps(map);
});
/**
 * Needs both a location and a map. If only one is set, the result is undefined and not a shorter
 * list.
 */
export const selectDefaultMapAndLocation = createMatchSelector(({matchCustom}) => {
  const {location, map} = matchCustom?.tree ?? {};
  return location && map && getLocationsAndMaps(location, map);
});

// Matches of championships

const selectMatchEntities = (state: RootState) => state.matches.entities;

/**
 * Compares the type as well as the id, so a match of another kind of entity with the same id is
 * left out, as are matches without an entity.
 */
export const selectMatchesByChampionshipIds = createStableSelector(
  [
    selectMatchEntities,
    (_: RootState, args: {championshipIds: readonly string[]}) => args.championshipIds,
  ],
  (entities, championshipIds) =>
    Object.values(entities).filter(
      ({entity}) => entity?.type === EntityType.Championship && championshipIds.includes(entity.id),
    ),
);

/**
 * `entities` is a new object after a change to any match, so the filter runs again even for
 * unrelated updates. The stable selector then returns the previous list if it contains the same
 * matches, which an ordinary `createSelector` wouldn't do.
 */
export const selectMatchesByChampionshipId = createStableSelector(
  [selectMatchEntities, (_: RootState, args: {championshipId: string}) => args.championshipId],
  (entities, championshipId) =>
    Object.values(entities).filter(
      ({entity}) => entity?.type === EntityType.Championship && entity.id === championshipId,
    ),
);
