import type {RootState} from '#/app/rootReducer';
import {selectCurrentUserId} from '#/auth/currentUser/account';
import {createStableSelector} from '#/core/store/createStableSelector';
import {GameModeType} from '#/games/data/modes/types';
import {GROUP_STATES, isMatchStateIn} from '#/matchmaking/data/match/constants';
import {findFactionKeyForUser} from '#/matchmaking/data/match/factions';
import {
  makeSelectIsCurrentUserCaptain,
  selectFactionKeyLedByCurrentUser,
} from '#/matchmaking/data/match/matchroomSelectors';
import {selectMatchCheckedIn} from '#/matchmaking/data/match/selectors';
import {MatchState} from '#/matchmaking/data/match/types';
import {isLiveMatch, selectAllUserMatches, selectUserMatch} from './selectors';
import {getUserMatchKey} from './slice';
import type {UserMatch} from './types';

interface WithMatchId {
  matchId: string;
}

interface WithEntityId {
  entityId: string;
}

/** Selects the signed-in user's matches in the order in which they were stored. */
export const makeSelectCurrentUserMatches = () =>
  createStableSelector([selectAllUserMatches, selectCurrentUserId], (allMatches, userId) =>
    userId === undefined
      ? undefined
      : Object.fromEntries(
          Object.entries(allMatches).filter(([key]) => key.startsWith(getUserMatchKey(userId, ''))),
        ),
  );

type MatchesByKey = Record<string, UserMatch> | undefined;

const filterMatches = (matches: MatchesByKey, predicate: (match: UserMatch) => boolean) =>
  matches && Object.values(matches).filter(predicate);

const selectEntityIdArg = (_: RootState, args: WithEntityId) => args.entityId;

export const makeSelectCurrentUserLiveUserMatches = () =>
  createStableSelector([makeSelectCurrentUserMatches()], matches =>
    filterMatches(matches, isLiveMatch),
  );

export const makeSelectUserMatchesByEntity = () =>
  createStableSelector([makeSelectCurrentUserMatches(), selectEntityIdArg], (matches, entityId) =>
    filterMatches(matches, ({entity}) => entity?.id === entityId),
  );

/**
 * Unlike the other selectors for live matches, this one includes matches that players still have to
 * accept.
 */
export const makeSelectCurrentUserLiveUserMatchesByEntity = () =>
  createStableSelector([makeSelectCurrentUserMatches(), selectEntityIdArg], (matches, entityId) =>
    filterMatches(
      matches,
      ({entity, playing, state}) =>
        entity?.id === entityId &&
        Boolean(playing) &&
        isMatchStateIn(GROUP_STATES.STARTED_STATES_COMPLETE, state),
    ),
  );

export const makeSelectCurrentUserMatchesByState = () =>
  createStableSelector(
    [
      makeSelectCurrentUserMatches(),
      (_: RootState, args: {matchState: MatchState}) => args.matchState,
    ],
    (matches, matchState) => filterMatches(matches, ({state}) => state === matchState),
  );

/**
 * Returns the matches that some players still have to accept. Skips matches that the player only
 * watches or organizes.
 */
export const selectMatchesInCheckIn = createStableSelector(
  [makeSelectCurrentUserMatches()],
  matches =>
    filterMatches(matches, ({playing, state}) => playing !== false && state === MatchState.CheckIn),
);

/** Returns the first match that the player hasn't accepted yet. */
export const selectUnacceptedMatch = (state: RootState): UserMatch | undefined =>
  selectMatchesInCheckIn(state)?.find(({id}) => !selectMatchCheckedIn(state, {matchId: id}));

/**
 * Returns the match that the player has to accept. If there is none, returns a match that other
 * players have to accept, except the one with the ID `exceptId`.
 */
export const selectCurrentUserCheckin = (
  state: RootState,
  exceptId?: string,
): UserMatch | undefined =>
  selectUnacceptedMatch(state) ?? selectMatchesInCheckIn(state)?.find(({id}) => id !== exceptId);

const selectLiveMatches = makeSelectCurrentUserLiveUserMatches();

const {CheckIn, Substitution, CaptainPick, Voting, Configuring, Ready} = MatchState;

/**
 * Returns the most urgent match: one that the player has to accept, otherwise one with a lineup to
 * choose, otherwise one that is about to start. If several matches have to be accepted, returns the
 * first of them. In all other cases, returns the last match of the most urgent kind.
 */
export function findMostUrgentMatch(matches: UserMatch[] = []): UserMatch | undefined {
  const findLastInStates = (...states: MatchState[]) =>
    matches.filter(({state}) => isMatchStateIn(states, state)).at(-1);
  return (
    matches.find(({state}) => state === CheckIn) ??
    findLastInStates(Substitution) ??
    findLastInStates(CaptainPick, Voting, Configuring, Ready) ??
    matches.at(-1)
  );
}

/** Returns the most urgent of the player's live matches, except the one with the ID `exceptId`. */
export const selectCurrentUserLiveMatch = (
  state: RootState,
  exceptId?: string,
): UserMatch | undefined =>
  findMostUrgentMatch(selectLiveMatches(state)?.filter(({id}) => id !== exceptId));

const selectIsCaptain = makeSelectIsCurrentUserCaptain();

/**
 * Whether the player is a captain who might currently have to choose a lineup, players or maps. The
 * app then checks its connection more often, because the turns are short.
 */
export const selectIsCurrentUserChoosing = (state: RootState): boolean =>
  (selectLiveMatches(state) ?? []).some(({id: matchId, state: matchState}) =>
    matchState === Substitution
      ? selectFactionKeyLedByCurrentUser(state, {matchId})
      : isMatchStateIn([CaptainPick, Voting], matchState) && selectIsCaptain(state, {matchId}),
  );

function selectCurrentUserMatch(state: RootState, {matchId}: WithMatchId): UserMatch | undefined {
  const userId = selectCurrentUserId(state);
  return userId === undefined ? undefined : selectUserMatch(state, {matchId, userId});
}

const selectCurrentUserFactionKey = (state: RootState, args: WithMatchId) =>
  findFactionKeyForUser(selectCurrentUserMatch(state, args)?.teams, selectCurrentUserId(state));

// Unlike other `makeSelect…` functions, the two functions below always return the same selector,
// because it isn't memoized.
export const makeSelectCurrentUserMatch = () => selectCurrentUserMatch;
/** Selects the faction's key, such as "faction1". Despite the name, this isn't the faction's id. */
export const makeSelectCurrentUserFactionId = () => selectCurrentUserFactionKey;

export const selectIsFfa = (state: RootState, matchId: string): boolean =>
  selectCurrentUserMatch(state, {matchId})?.gameModeType === GameModeType.Ffa;

export const selectUserFactionName = (state: RootState, args: WithMatchId) =>
  selectCurrentUserMatch(state, args)?.teams?.[selectCurrentUserFactionKey(state, args) ?? '']
    ?.name;

const OPPONENT_FACTION_KEYS: Record<string, string> = {faction1: 'faction2', faction2: 'faction1'};

export const selectOpponentFactionNickname = (state: RootState, args: WithMatchId) => {
  if (selectIsFfa(state, args.matchId)) return undefined;
  const opponentKey = OPPONENT_FACTION_KEYS[selectCurrentUserFactionKey(state, args) ?? ''];
  return selectCurrentUserMatch(state, args)?.teams?.[opponentKey ?? '']?.name;
};
