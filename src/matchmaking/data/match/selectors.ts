import {createSelector, weakMapMemoize} from '@reduxjs/toolkit';
import type {RootState} from '#/app/rootReducer';
import {ensureArray} from '#/core/payloads';
import {getOwn} from '#/core/records';
import {createStableSelector} from '#/core/store/createStableSelector';
import {makeDerivedRecordSelector} from '#/core/store/recordStoreHelpers';
import {selectDeviceTime, selectServerTimeNow} from '#/core/time/serverTime';
import {GameModeType} from '#/games/data/modes/types';
import {getFactions, isBye, proposingTeam, reviewingTeam} from './factions';
import {numberToLetter} from './numberToLetter';
import {answerEnd, shownDeadline} from './reschedule';
import {
  currentResult,
  NO_SCORES,
  roundsOf,
  summariseManualResult,
  winnerNamesByRound,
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

const select = makeDerivedRecordSelector(selectMatch);

const selectOr = <T>(missing: T, read: (match: Match, state: RootState) => T | undefined) => {
  const selectValue = select(read);
  return (state: RootState, args: MatchSelectorArgs): T => selectValue(state, args) ?? missing;
};

export const selectMatchTeams = select(match => match.teams);
export const selectMatchSpectators = select(match => match.spectators);
export const selectMatchVoting = select(match => match.voting);
export const selectClientCustom = select(match => match.clientCustom);
export const selectMatchGame = select(match => match.game);
export const selectMatchRegion = select(match => match.region);
export const selectMatchOrganizerId = select(match => match.organizerId);
export const selectMatchSkillFeedback = select(match => match.skillFeedback);
export const selectMatchPlacementConfig = select(match => match.placementConfig);
export const selectMatchRound = select(match => match.round);
export const selectDemos = select(match => match.demoURLs);
export const selectMatchEntity = select(match => match.entity);
export const selectMatchEntityCustom = select(match => match.entityCustom);
export const selectMatchBracketPlacement = select(match => match.entityCustom?.bracketPlacement);
export const selectMatchEntityRound = select(match => match.entityCustom?.round);
export const selectMatchState = select(match => match.state);
export const selectMatchStates = select(match => match.states);
export const selectMatchStatus = select(match => match.status);
export const selectMatchResults = select(match => match.results);
export const selectMatchSubstitution = select(match => match.substitution);
export const selectMatchReScheduled = select(match => match.reSchedule);
export const selectMatchCheckIn = select(match => match.checkIn);
export const selectMatchCheckedIn = select(match => match.checkIn?.checkedIn);
export const selectMatchCaptainPick = select(match => match.captainPick);
export const selectMatchCaptainPickPlayerPool = select(match => match.captainPick?.pool);
export const selectMatchCaptainPickStep = select(match => match.captainPick?.step);
export const selectMatchCaptainPickTurnEndTime = select(match => match.captainPick?.turnEndTime);
export const selectMatchManualResult = select(match => match.manualResult);
export const selectMatchManualResultResults = select(match => match.manualResult?.results);
export const selectMatchManualResultEndTime = select(match => match.manualResult?.endTime);
export const selectMatchManualResultsAgrees = select(match => match.manualResult?.agrees);

// The game mode

export const selectMatchCustomOverview = select(match => match.matchCustom?.overview);

const selectOverview = <T>(read: (overview: MatchOverview) => T) =>
  select(({matchCustom}) => (matchCustom?.overview ? read(matchCustom.overview) : undefined));

export const selectMatchRoundsToPlay = selectOverview(({round}) => round?.to_play);
export const selectMatchRoundsToWin = selectOverview(({round}) => round?.to_win);
export const selectMatchRoundBestOf = selectOverview(({round}) => round?.best_of);
export const selectMatchRoundLabel = selectOverview(({round}) => round?.label?.en);
export const selectMatchGameModeLabel = selectOverview(({label}) => label?.en);
export const selectMatchFinishedTypeLabel = selectOverview(
  overview => overview.match_finished_type?.label?.en,
);
export const selectMatchConfigurationTypeLabel = selectOverview(
  overview => overview.match_configuration_type?.label?.en,
);
export const selectMatchBestOf = selectOr(1, ({matchCustom}) => {
  const {to_play, to_win, best_of} = matchCustom?.overview?.round ?? {};
  return Math.max(to_play || 1, to_win || 1, best_of || 1);
});

const teamSize = ({matchCustom}: Match): number => matchCustom?.overview?.team_size ?? 0;

export const selectMatchIs1v1 = selectOr(false, match => teamSize(match) === 1);
export const selectMatchIsWithTeams = selectOr(false, match => teamSize(match) > 1);
export const selectMatchIsFFA = selectOr(
  false,
  match => match.matchCustom?.overview?.game_type === GameModeType.Ffa,
);

// What kind of match it is, and how it stands

export const selectMatchEntityGroup = select(({entityCustom}) =>
  entityCustom?.group ? numberToLetter(entityCustom.group) : undefined,
);
export const selectMatchIsSolo = selectOr(
  false,
  ({teams}) => Object.values(teams ?? {})[0]?.roster?.length === 1,
);
export const selectMatchIsBye = select(({teams}) => teams && isBye(teams));
export const selectIsUnrankedMatch = selectOr(
  false,
  ({calculateElo, entity}) => !calculateElo && entity?.type === EntityType.Matchmaking,
);
export const selectIsMatchSuper = selectOr(false, match => match.tags?.includes('super'));

const OVER: readonly MatchState[] = [MatchState.Finished, MatchState.Cancelled, MatchState.Aborted];

export const selectIsMatchOngoing = selectOr(false, ({state}) => state && !OVER.includes(state));

/** More than any match has. A tile is drawn for each. */
const MOST_PLAYERS = 1000;
/** A count that the service has got wrong must not stand between a player and the match. */
const asCount = (value: unknown): number | undefined =>
  typeof value === 'number' && Number.isInteger(value) && value >= 0 && value <= MOST_PLAYERS
    ? value
    : undefined;
export const selectMatchCheckInTotalPlayers = selectOr(0, match =>
  asCount(match.checkIn?.totalPlayers),
);
export const selectMatchCheckInTotalCheckedIn = selectOr(0, match =>
  asCount(match.checkIn?.totalCheckedIn),
);
export const selectMatchCaptainPickCurrentPickingFaction = select(
  ({captainPick}) => captainPick?.order?.[captainPick.step ?? -1],
);
export const selectServerAddress = select(({clientCustom}) => {
  const server = clientCustom?.server;
  return server && [server.ip, server.port].filter(Boolean).join(':');
});

// Times. The server decides when something is over, so its clock counts, not the phone's.

const ms = (time?: string): number => Date.parse(time ?? '');
const msIfSet = (time?: string): number | undefined => (time ? ms(time) : undefined);
const msLeft = (state: RootState, end: number): number => end - selectServerTimeNow(state);

export const selectMatchCreatedAt = select(match => msIfSet(match.createdAt));
export const selectMatchStartedAt = select(match => msIfSet(match.startedAt));
export const selectMatchFinishedAt = select(match => msIfSet(match.finishedAt));
export const selectMatchScheduledAt = select(match => msIfSet(match.schedule));

export const selectMatchCheckInRemainingTime = select(
  ({checkIn}, state) => checkIn && msLeft(state, ms(checkIn.endTime)),
);
export const selectMatchCaptainPickTimeLeftToPick = select(({captainPick}, state) =>
  captainPick?.turnEndTime ? msLeft(state, ms(captainPick.turnEndTime)) : undefined,
);
export const selectMatchManualResultTimeLeftToReview = selectOr(0, ({manualResult}, state) =>
  manualResult?.endTime ? msLeft(state, ms(manualResult.endTime)) : 0,
);
export const selectMatchSubstitutionTimeLeftToChoose = selectOr(0, ({substitution}, state) =>
  substitution ? msLeft(state, ms(substitution.endTime)) : 0,
);
export const selectTimeLeftToConnect = select(({configuredAt, timeToConnect}, state) =>
  configuredAt && timeToConnect
    ? msLeft(state, ms(configuredAt) + timeToConnect * 1000)
    : undefined,
);

// The same ends by the phone's clock. They stay as they are while time passes, so that a countdown
// to them isn't begun anew whenever something in the store changes. One that can't be read is none.

const deviceEnd = (state: RootState, end: number): number | undefined =>
  selectDeviceTime(state, end) || undefined;

export const selectMatchCheckInEnd = select(({checkIn}, state) =>
  deviceEnd(state, ms(checkIn?.endTime)),
);
export const selectTimeToConnectEnd = select(({configuredAt, timeToConnect}, state) =>
  timeToConnect ? deviceEnd(state, ms(configuredAt) + timeToConnect * 1000) : undefined,
);
export const selectCaptainPickTurnEnd = select(({captainPick}, state) =>
  deviceEnd(state, ms(captainPick?.turnEndTime)),
);
export const selectSubstitutionEnd = select(({substitution}, state) =>
  deviceEnd(state, ms(substitution?.endTime)),
);
export const selectManualResultReviewEnd = select(({manualResult}, state) =>
  deviceEnd(state, ms(manualResult?.endTime)),
);

export const selectMatchReScheduledIsPropose = selectOr(
  true,
  ({reSchedule}) => !reSchedule?.counterPropose && !reSchedule?.propose,
);
export const selectMatchReScheduledIsProposalAgreed = selectOr(false, ({reSchedule}) =>
  Boolean(reSchedule?.agreed?.length),
);
export const selectMatchReScheduledRemainingTime = selectOr(0, ({reSchedule}, state) =>
  reSchedule ? msLeft(state, answerEnd(reSchedule)) : 0,
);
export const selectMatchReScheduleEndTime = select(
  ({reSchedule}) => reSchedule && shownDeadline(reSchedule),
);

// Factions and players

const isPresent = ({hasLeft}: Member): boolean => !hasLeft;

const withoutLeavers = weakMapMemoize((faction: Faction) => ({
  ...faction,
  roster: (faction.roster ?? []).filter(isPresent),
}));

const presentPlayers = weakMapMemoize((teams: Teams) =>
  getFactions(teams)
    .flatMap(({roster}) => roster ?? [])
    .filter(isPresent),
);

const NOBODY: Member[] = [];

export const selectMatchRosters = select(({teams}) => teams && presentPlayers(teams));

export const selectMatchFaction = (state: RootState, {matchId, factionKey}: MatchFactionArgs) => {
  const faction = selectMatchTeams(state, {matchId})?.[factionKey ?? ''];
  return faction ? withoutLeavers(faction) : undefined;
};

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
) => selectMatchTeams(state, {matchId})?.[faction ?? '']?.substitutes ?? NOBODY;

// Results

export const selectMatchResult = select(currentResult);
/** The rounds that have a result: the game's own, else those that a captain has reported. */
export const selectMatchRounds = select(
  ({results, manualResult}) => roundsOf(results) ?? roundsOf(manualResult?.results),
);
export const selectMatchWinner = select(match => currentResult(match)?.winner);

export const selectMatchManualResultState = select(
  ({manualResult}) => manualResult && (manualResult.results ? 'review' : 'submit'),
);
export const selectMatchManualResultIsSetByAdmin = selectOr(
  false,
  match => match.manualResult?.blocked,
);
export const selectMatchManualResultsProposalTeam = select(proposingTeam);
export const selectMatchManualResultsReviewTeam = select(reviewingTeam);
export const selectMatchManualResultSummary = select(({manualResult}) =>
  manualResult?.results ? summariseManualResult(manualResult.results) : undefined,
);

export const selectMatchTeamScores = (state: RootState, args: MatchSelectorArgs) => {
  const result = selectMatchResult(state, args) ?? selectMatchManualResultSummary(state, args);
  return result ? result.factions : NO_SCORES;
};

export const selectMatchFactionWithResult = createSelector(
  [
    (_: RootState, args: MatchFactionArgs) => args.factionKey,
    selectMatchFaction,
    selectMatchResult,
  ],
  (factionKey, faction, result) => {
    const score = factionKey && result?.factions?.[factionKey];
    if (!faction || !score) return faction;
    return {...faction, score: score.score, isWinner: result.winner === factionKey};
  },
);

export const makeSelectResultWinnerNameByRound = () =>
  createSelector([selectMatchResults, selectMatchTeams], winnerNamesByRound);

const selectHasMatchStateFactory = (matchState: MatchState) => () =>
  selectOr(false, ({states}) => states?.includes(matchState));

export const makeSelectMatchHasManualResult = selectHasMatchStateFactory(MatchState.ManualResult);

// Maps and locations that are played where nobody votes

const recordsOf = (type: 'map' | 'location', {values}: ConfiguredEntities) =>
  ensureArray(values?.value ?? undefined).map(({guid, name, image_sm}) => ({
    guid,
    type,
    name,
    image: image_sm,
  }));

const mapsOf = weakMapMemoize((map: ConfiguredEntities) => recordsOf('map', map));
const locationsAndMapsOf = weakMapMemoize((location: ConfiguredEntities, map: ConfiguredEntities) =>
  recordsOf('location', location).concat(mapsOf(map)),
);

export const selectDefaultMap = select(({matchCustom}) => {
  const map = matchCustom?.tree?.map;
  return map && mapsOf(map);
});
export const selectDefaultMapAndLocation = select(({matchCustom}) => {
  const {location, map} = matchCustom?.tree ?? {};
  return location && map && locationsAndMapsOf(location, map);
});

// Matches of championships

const selectEntities = (state: RootState) => state.matches.entities;

export const selectMatchesByChampionshipIds = createStableSelector(
  [
    selectEntities,
    (_: RootState, args: {championshipIds: readonly string[]}) => args.championshipIds,
  ],
  (entities, championshipIds) =>
    Object.values(entities).filter(
      ({entity}) => entity?.type === EntityType.Championship && championshipIds.includes(entity.id),
    ),
);

export const selectMatchesByChampionshipId = createStableSelector(
  [selectEntities, (_: RootState, args: {championshipId: string}) => args.championshipId],
  (entities, championshipId) =>
    Object.values(entities).filter(
      ({entity}) => entity?.type === EntityType.Championship && entity.id === championshipId,
    ),
);
