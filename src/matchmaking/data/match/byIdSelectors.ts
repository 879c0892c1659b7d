/*
 * Reads matches from the store by id, for callers that have an id instead of the `{matchId}`
 * object that the selectors in `./selectors` expect. Many selectors here only adapt the arguments,
 * and others derive a value from the stored match, such as its winner or the time left to connect.
 * Unknown ids and matches that aren't loaded mostly give undefined, but some selectors return
 * false or another default. Selectors that build new arrays cache them, so that an unchanged match
 * gives the same reference.
 */
import {createSelector, weakMapMemoize} from '@reduxjs/toolkit';
import type {RootState} from '#/app/rootReducer';
import {createStableSelector} from '#/core/store/createStableSelector';
import {makeDerivedRecordSelector} from '#/core/store/recordStoreHelpers';
import {GameModeType} from '#/games/data/modes/types';
import {GROUP_STATES, isMatchStateIn} from './constants';
import {findFactionKeyForUser, findMember, getFactions, getVotedEntitiesByType} from './factions';
import {getTeamScores, selectWinnerForMatch} from './results';
import * as match from './selectors';
import type {EntityType, PlayerReward, Teams, Voting} from './types';

/**
 * Undefined is allowed, so that components can select before they know the id.
 */
type MatchId = string | undefined;

/** Converts a selector that takes `{matchId}` into one that takes the match id itself. */
const withMatchId =
  <T>(select: (state: RootState, args: {matchId?: string}) => T) =>
  (state: RootState, matchId: MatchId): T =>
    select(state, {matchId});

export const selectMatches = (state: RootState) => state.matches.entities;
export const selectMatch = withMatchId(match.selectMatch);

/**
 * The functions passed to this helper read fields straight from the match, so they count on being
 * called only with a match that exists.
 */
const createMatchSelector = makeDerivedRecordSelector(selectMatch);

/** Returns the stored matches of a competition, such as a championship or a hub. */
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

/**
 * The selectors wrapped like this hold no logic of their own. To change a result, change the
 * selector in `./selectors`, which affects its other callers too.
 */
export const selectState = withMatchId(match.selectMatchState);
export const selectStatus = withMatchId(match.selectMatchStatus);
export const selectGame = withMatchId(match.selectMatchGame);
export const selectSkillFeedback = withMatchId(match.selectMatchSkillFeedback);
export const selectEntity = withMatchId(match.selectMatchEntity);
export const selectEntityType = createMatchSelector(({entity}) => entity?.type);
export const selectRound = withMatchId(match.selectMatchRound);
/**
 * A second name for the same function, so both share one behaviour.
 */
export const selectMatchRound = selectRound;
export const selectFactions = withMatchId(match.selectMatchTeams);
export const selectResults = withMatchId(match.selectMatchResults);
export const selectSummaryResults = createMatchSelector(({summaryResults}) => summaryResults);
/** Returns the players who were inactive ("away from keyboard"). */
export const selectSummaryResultsAfk = createMatchSelector(
  ({summaryResults}) => summaryResults?.afk,
);
export const selectSummaryResultsLeavers = createMatchSelector(
  ({summaryResults}) => summaryResults?.leavers,
);
export const selectManualResults = withMatchId(match.selectMatchManualResult);
export const selectManualResultsAgrees = withMatchId(match.selectMatchManualResultsAgrees);
export const selectCheckIn = withMatchId(match.selectMatchCheckIn);
export const selectCaptainPickPool = withMatchId(match.selectMatchCaptainPickPlayerPool);
export const selectCaptainPickStep = withMatchId(match.selectMatchCaptainPickStep);
export const selectCaptainPickTurnEndTime = withMatchId(match.selectMatchCaptainPickTurnEndTime);
export const selectMatchCustomOverview = withMatchId(match.selectMatchCustomOverview);
/**
 * The names here and in the next line differ from those of the wrapped selectors, which return the
 * labels of the game mode and the round.
 */
export const selectMatchCustomOverviewLabelEn = withMatchId(match.selectMatchGameModeLabel);
export const selectMatchCustomOverviewRoundLabelEn = withMatchId(match.selectMatchRoundLabel);
export const selectMatchCustomOverviewRoundToPlay = withMatchId(match.selectMatchRoundsToPlay);
export const selectRoundsToPlay = selectMatchCustomOverviewRoundToPlay;
export const selectMatchCustomOverviewRoundToWin = withMatchId(match.selectMatchRoundsToWin);
export const selectRoundsToWin = selectMatchCustomOverviewRoundToWin;
export const selectMatchCustomOverviewRoundBestOf = withMatchId(match.selectMatchRoundBestOf);

/**
 * For selectors that take an object. `id` is the id of the match, and is passed on as `matchId`.
 */
interface WithId {
  id?: string;
}

export const selectPlacementConfig = (state: RootState, {id}: WithId) =>
  match.selectMatchPlacementConfig(state, {matchId: id});
export const selectClientCustom = (state: RootState, {id}: WithId) =>
  match.selectClientCustom(state, {matchId: id});

export const selectTotalCheckedIn = withMatchId(match.selectMatchCheckInTotalCheckedIn);
export const selectTotalPlayers = withMatchId(match.selectMatchCheckInTotalPlayers);
export const selectRemainingCheckInTime = withMatchId(match.selectMatchCheckInRemainingTime);
export const selectCaptainPickCurrentPickingFaction = withMatchId(
  match.selectMatchCaptainPickCurrentPickingFaction,
);

// Returns undefined instead of false, because the match might not be loaded yet.
const trueOrUndefined = (isTrue: boolean): true | undefined => isTrue || undefined;

/**
 * An empty game type becomes undefined, so callers have only one missing value to handle.
 */
export const selectGameType = createMatchSelector(
  ({matchCustom}) => matchCustom?.overview?.game_type || undefined,
);
export const selectIsFfa = (state: RootState, matchId: MatchId) =>
  trueOrUndefined(selectGameType(state, matchId) === GameModeType.Ffa);
/**
 * Has three results: a team size of 1 gives true, 5 gives false, and a missing size or 0 gives
 * undefined, because the answer isn't known.
 */
export const selectIs1v1 = createMatchSelector(({matchCustom}) => {
  const teamSize = matchCustom?.overview?.team_size;
  return teamSize ? teamSize === 1 : undefined;
});
export const selectIsConnectable = (state: RootState, matchId: MatchId) =>
  trueOrUndefined(isMatchStateIn(GROUP_STATES.CONNECTABLE_STATES, selectState(state, matchId)));
/**
 * Unlike the selectors above, this one gives false for an unknown answer, so callers can't tell it
 * from a match that isn't a bye.
 */
export const selectIsBye = (state: RootState, matchId: MatchId): boolean =>
  match.selectMatchIsBye(state, {matchId}) ?? false;
export const selectMatchCustomOverviewRoundIsBestOfGreaterThan1 = (
  state: RootState,
  matchId: MatchId,
): boolean => match.selectMatchBestOf(state, {matchId}) > 1;
/**
 * Also false while the match isn't loaded.
 */
export const selectMatchAntiCheatRequired = (state: RootState, matchId: MatchId): boolean =>
  Boolean(selectMatch(state, matchId)?.anticheatRequired);

// Factions and players

export const selectFaction = (state: RootState, {id, factionId}: WithId & {factionId?: string}) =>
  match.selectMatchFactionById(state, {matchId: id, factionId});
/**
 * Returns the leader's user id, not the member. `selectCaptainPickPickerNickname` shows how to get
 * from this id to the player.
 */
export const selectFactionLeader = (state: RootState, matchId: MatchId, factionId?: string) =>
  selectFaction(state, {id: matchId, factionId})?.leader;
/**
 * Searches the given faction only, so a user who plays for the other side isn't found.
 */
export const selectFactionUser = (
  state: RootState,
  matchId: MatchId,
  factionId?: string,
  userId?: string,
) => findMember(selectFaction(state, {id: matchId, factionId}), userId);

type MatchUserArgs = WithId & {userId?: string};

/**
 * Returns the key under which the faction is stored in the match's teams. That isn't the faction's
 * own id, for which there is `selectUserFactionId`.
 */
export const selectUserFactionKey = (state: RootState, {id, userId}: MatchUserArgs) =>
  findFactionKeyForUser(selectFactions(state, id), userId);

/**
 * Finds the key first and then reads the faction with it, both from the teams of the same match.
 */
const selectUserFaction = (state: RootState, args: MatchUserArgs) =>
  selectFactions(state, args.id)?.[selectUserFactionKey(state, args) ?? ''];

export const selectUserFactionId = (state: RootState, args: MatchUserArgs) =>
  selectUserFaction(state, args)?.id;
export const selectUserFactionLeader = (state: RootState, args: MatchUserArgs) =>
  selectUserFaction(state, args)?.leader;

/**
 * Cached by the `teams` object, because `flatMap` builds a new array on every run and would
 * otherwise make subscribers render again. Rosters of `a`, `b` and of `c` give `a`, `b`, `c`, and
 * a missing roster counts as empty.
 */
const getUserIds = weakMapMemoize((teams?: Teams | null) =>
  getFactions(teams).flatMap(({roster}) => (roster ?? []).map(({id}) => id)),
);

export const selectUserIds = createMatchSelector(({teams}) => getUserIds(teams));

export const selectManualResultsProposalTeam = withMatchId(
  match.selectMatchManualResultsProposalTeam,
);
export const selectManualResultsReviewTeam = withMatchId(match.selectMatchManualResultsReviewTeam);

/**
 * Goes from the faction whose turn it is to its leader's id, and from there to the member with
 * that id. A gap at any step gives undefined.
 */
export function selectCaptainPickPickerNickname(state: RootState, matchId: MatchId) {
  const key = selectCaptainPickCurrentPickingFaction(state, matchId);
  const faction = selectFactions(state, matchId)?.[key ?? ''];
  return findMember(faction, faction?.leader)?.nickname;
}

// Results, votes and rewards

export const selectOverallWinner = createMatchSelector(
  foundMatch => selectWinnerForMatch(foundMatch)?.overallWinner,
);
/**
 * Results can be a list or a single object. For a list, the last entry decides, and an empty list
 * gives undefined.
 */
export const selectWinner = createMatchSelector(({results}) =>
  Array.isArray(results) ? results.at(-1)?.winner : results?.winner,
);
export const selectTeamScores = (state: RootState, matchId: MatchId) => {
  // The empty object lets the destructuring work while the match isn't loaded.
  const {results, manualResult, state: matchState} = selectMatch(state, matchId) ?? {};
  // Manually entered results count only if `results` is null or undefined. An empty list in
  // `results` still takes precedence.
  return getTeamScores(results ?? manualResult?.results, matchState);
};

/**
 * Returns how many milliseconds players have left to connect to the game server. Their time starts
 * when the server has been configured.
 */
export const selectTimeLeftToConnect = (state: RootState, matchId: MatchId, now: number) => {
  const overview = selectMatchCustomOverview(state, matchId);
  // Undefined means that the limit isn't known yet, as opposed to 0, which means that there is no
  // time limit or none was given.
  if (!overview) return undefined;
  // The overview gives seconds, while `now` and `Date.parse` use milliseconds.
  const time = (overview.time_to_connect ?? 0) * 1000;
  const configuredAt = selectMatch(state, matchId)?.configuredAt;
  // With a limit of 300 seconds and a server configured 60 seconds ago, this gives 300000 - 60000
  // = 240000. Before the configuration, the full time is returned. The result becomes negative
  // once the time is over, so callers must handle that.
  return configuredAt && time ? time - (now - Date.parse(configuredAt)) : time;
};

/**
 * Joins the voted entities of the different types into one list, cached by the `voting` object for
 * a stable reference.
 */
const getVotedEntities = weakMapMemoize((voting: Voting) =>
  Object.values(getVotedEntitiesByType(voting)).flat(),
);

/**
 * Without a vote, the missing value is returned as it is, and the cached function isn't called.
 */
export const selectVotedEntities = createMatchSelector(
  ({voting}) => voting && getVotedEntities(voting),
);
export const selectVotedEntitiesByType = createMatchSelector(
  ({voting}) => voting && getVotedEntitiesByType(voting),
);

/**
 * Builds a separate selector for each caller, so that callers don't share a cache. The pair keeps
 * its reference until the client data changes, and is two undefined values if there is none.
 */
export const makeSelectClientCustomTeamScores = () =>
  createSelector([selectClientCustom], custom => [custom?.team1_score, custom?.team2_score]);

/**
 * In the reward selectors, `entityId` is the id of a match: it is passed on as the `id` of
 * `selectClientCustom`.
 */
interface WithEntityId {
  entityId?: string;
}

type EntityPlayerArgs = WithEntityId & {playerId?: string};

export const selectClientCustomRewards = (state: RootState, {entityId}: WithEntityId) =>
  selectClientCustom(state, {id: entityId})?.rewards;
/**
 * Undefined can mean that the rewards are missing or that the player isn't among them.
 */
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
/**
 * True for an empty list and also while there are no rewards, so it doesn't prove that the match
 * was loaded.
 */
export const selectClientCustomRewardsPlayersIsEmpty = (state: RootState, args: WithEntityId) =>
  !selectClientCustomRewards(state, args)?.players?.length;
