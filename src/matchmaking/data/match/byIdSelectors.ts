import {createSelector, weakMapMemoize} from '@reduxjs/toolkit';
import type {RootState} from '#/app/rootReducer';
import {createStableSelector} from '#/core/store/createStableSelector';
import {makeDerivedRecordSelector} from '#/core/store/recordStoreHelpers';
import {GameModeType} from '#/games/data/modes/types';
import {GROUP_STATES, isMatchStateIn} from './constants';
import {findFactionKeyForUser, findMember, getFactions, votedEntitiesByType} from './factions';
import {selectWinnerForMatch, teamScores} from './results';
import * as match from './selectors';
import type {EntityType, PlayerReward, Teams, Voting} from './types';

type MatchId = string | undefined;

/** A selector of `selectors.ts` that takes the match id itself. */
const byId =
  <T>(select: (state: RootState, args: {matchId?: string}) => T) =>
  (state: RootState, matchId: MatchId): T =>
    select(state, {matchId});

export const selectMatches = (state: RootState) => state.matches.entities;
export const selectMatch = byId(match.selectMatch);

const select = makeDerivedRecordSelector(selectMatch);

export const selectByCompetition = createStableSelector(
  [
    selectMatches,
    (_: RootState, entityType: EntityType) => entityType,
    (_: RootState, __: EntityType, entityId: string) => entityId,
  ],
  (matches, entityType, entityId) =>
    Object.values(matches).filter(
      ({entity}) => entity?.type === entityType && entity.id === entityId,
    ),
);

export const selectState = byId(match.selectMatchState);
export const selectStatus = byId(match.selectMatchStatus);
export const selectGame = byId(match.selectMatchGame);
export const selectSkillFeedback = byId(match.selectMatchSkillFeedback);
export const selectEntity = byId(match.selectMatchEntity);
export const selectEntityType = select(({entity}) => entity?.type);
export const selectRound = byId(match.selectMatchRound);
export const selectMatchRound = selectRound;
export const selectFactions = byId(match.selectMatchTeams);
export const selectResults = byId(match.selectMatchResults);
export const selectSummaryResults = select(({summaryResults}) => summaryResults);
export const selectSummaryResultsAfk = select(({summaryResults}) => summaryResults?.afk);
export const selectSummaryResultsLeavers = select(({summaryResults}) => summaryResults?.leavers);
export const selectManualResults = byId(match.selectMatchManualResult);
export const selectManualResultsAgrees = byId(match.selectMatchManualResultsAgrees);
export const selectCheckIn = byId(match.selectMatchCheckIn);
export const selectCaptainPickPool = byId(match.selectMatchCaptainPickPlayerPool);
export const selectCaptainPickStep = byId(match.selectMatchCaptainPickStep);
export const selectCaptainPickTurnEndTime = byId(match.selectMatchCaptainPickTurnEndTime);
export const selectMatchCustomOverview = byId(match.selectMatchCustomOverview);
export const selectMatchCustomOverviewLabelEn = byId(match.selectMatchGameModeLabel);
export const selectMatchCustomOverviewRoundLabelEn = byId(match.selectMatchRoundLabel);
export const selectMatchCustomOverviewRoundToPlay = byId(match.selectMatchRoundsToPlay);
export const selectRoundsToPlay = selectMatchCustomOverviewRoundToPlay;
export const selectMatchCustomOverviewRoundToWin = byId(match.selectMatchRoundsToWin);
export const selectRoundsToWin = selectMatchCustomOverviewRoundToWin;
export const selectMatchCustomOverviewRoundBestOf = byId(match.selectMatchRoundBestOf);

interface WithId {
  id?: string;
}

export const selectPlacementConfig = (state: RootState, {id}: WithId) =>
  match.selectMatchPlacementConfig(state, {matchId: id});
export const selectClientCustom = (state: RootState, {id}: WithId) =>
  match.selectClientCustom(state, {matchId: id});

export const selectTotalCheckedIn = byId(match.selectMatchCheckInTotalCheckedIn);
export const selectTotalPlayers = byId(match.selectMatchCheckInTotalPlayers);
export const selectRemainingCheckInTime = byId(match.selectMatchCheckInRemainingTime);
export const selectCaptainPickCurrentPickingFaction = byId(
  match.selectMatchCaptainPickCurrentPickingFaction,
);

// Several of these answer true or nothing, never false: callers show a thing only where it applies.
const trueOrNothing = (isTrue: boolean): true | undefined => isTrue || undefined;

export const selectGameType = select(
  ({matchCustom}) => matchCustom?.overview?.game_type || undefined,
);
export const selectIsFfa = (state: RootState, matchId: MatchId) =>
  trueOrNothing(selectGameType(state, matchId) === GameModeType.Ffa);
export const selectIs1v1 = select(({matchCustom}) => {
  const teamSize = matchCustom?.overview?.team_size;
  return teamSize ? teamSize === 1 : undefined;
});
export const selectIsConnectable = (state: RootState, matchId: MatchId) =>
  trueOrNothing(isMatchStateIn(GROUP_STATES.CONNECTABLE_STATES, selectState(state, matchId)));
export const selectIsBye = (state: RootState, matchId: MatchId): boolean =>
  match.selectMatchIsBye(state, {matchId}) ?? false;
export const selectMatchCustomOverviewRoundIsBestOfGreaterThan1 = (
  state: RootState,
  matchId: MatchId,
): boolean => match.selectMatchBestOf(state, {matchId}) > 1;
export const selectMatchAntiCheatRequired = (state: RootState, matchId: MatchId): boolean =>
  Boolean(selectMatch(state, matchId)?.anticheatRequired);

// Factions and players

export const selectFaction = (state: RootState, {id, factionId}: WithId & {factionId?: string}) =>
  match.selectMatchFactionById(state, {matchId: id, factionId});
export const selectFactionLeader = (state: RootState, matchId: MatchId, factionId?: string) =>
  selectFaction(state, {id: matchId, factionId})?.leader;
export const selectFactionUser = (
  state: RootState,
  matchId: MatchId,
  factionId?: string,
  userId?: string,
) => findMember(selectFaction(state, {id: matchId, factionId}), userId);

type MatchUserArgs = WithId & {userId?: string};

export const selectUserFactionKey = (state: RootState, {id, userId}: MatchUserArgs) =>
  findFactionKeyForUser(selectFactions(state, id), userId);

const selectUserFaction = (state: RootState, args: MatchUserArgs) =>
  selectFactions(state, args.id)?.[selectUserFactionKey(state, args) ?? ''];

export const selectUserFactionId = (state: RootState, args: MatchUserArgs) =>
  selectUserFaction(state, args)?.id;
export const selectUserFactionLeader = (state: RootState, args: MatchUserArgs) =>
  selectUserFaction(state, args)?.leader;

const userIdsOf = weakMapMemoize((teams?: Teams | null) =>
  getFactions(teams).flatMap(({roster}) => (roster ?? []).map(({id}) => id)),
);

export const selectUserIds = select(({teams}) => userIdsOf(teams));

export const selectManualResultsProposalTeam = byId(match.selectMatchManualResultsProposalTeam);
export const selectManualResultsReviewTeam = byId(match.selectMatchManualResultsReviewTeam);

export function selectCaptainPickPickerNickname(state: RootState, matchId: MatchId) {
  const key = selectCaptainPickCurrentPickingFaction(state, matchId);
  const faction = selectFactions(state, matchId)?.[key ?? ''];
  return findMember(faction, faction?.leader)?.nickname;
}

// Results, votes and rewards

export const selectOverallWinner = select(found => selectWinnerForMatch(found)?.overallWinner);
export const selectWinner = select(({results}) =>
  Array.isArray(results) ? results.at(-1)?.winner : results?.winner,
);
export const selectTeamScores = (state: RootState, matchId: MatchId) => {
  const {results, manualResult, state: matchState} = selectMatch(state, matchId) ?? {};
  return teamScores(results ?? manualResult?.results, matchState);
};

/** Milliseconds; the full time while the server is not configured yet. */
export const selectTimeLeftToConnect = (state: RootState, matchId: MatchId, now: number) => {
  const overview = selectMatchCustomOverview(state, matchId);
  if (!overview) return undefined;
  const time = (overview.time_to_connect ?? 0) * 1000;
  const configuredAt = selectMatch(state, matchId)?.configuredAt;
  return configuredAt && time ? time - (now - Date.parse(configuredAt)) : time;
};

const allVotedEntities = weakMapMemoize((voting: Voting) =>
  Object.values(votedEntitiesByType(voting)).flat(),
);

export const selectVotedEntities = select(({voting}) => voting && allVotedEntities(voting));
export const selectVotedEntitiesByType = select(
  ({voting}) => voting && votedEntitiesByType(voting),
);

export const makeSelectClientCustomTeamScores = () =>
  createSelector([selectClientCustom], custom => [custom?.team1_score, custom?.team2_score]);

interface WithEntityId {
  entityId?: string;
}

type EntityPlayerArgs = WithEntityId & {playerId?: string};

export const selectClientCustomRewards = (state: RootState, {entityId}: WithEntityId) =>
  selectClientCustom(state, {id: entityId})?.rewards;
export const selectClientCustomRewardsByPlayerId = (
  state: RootState,
  {entityId, playerId}: EntityPlayerArgs,
): PlayerReward | undefined =>
  selectClientCustomRewards(state, {entityId})?.players?.find(
    ({player_id}) => player_id === playerId,
  );
export const selectClientCustomRewardsPlayXpByPlayerId = (
  state: RootState,
  args: EntityPlayerArgs,
) => selectClientCustomRewardsByPlayerId(state, args)?.play_xp;
export const selectClientCustomRewardsKrunkerPointsByPlayerId = (
  state: RootState,
  args: EntityPlayerArgs,
) => selectClientCustomRewardsByPlayerId(state, args)?.krunker_points;
export const selectClientCustomRewardsPlayersIsEmpty = (state: RootState, args: WithEntityId) =>
  !selectClientCustomRewards(state, args)?.players?.length;
