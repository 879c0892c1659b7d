import type {RootState} from '#/app/rootReducer';
import {selectCurrentUserId} from '#/auth/currentUser/account';
import {createStableSelector} from '#/core/store/createStableSelector';
import {GameModeType} from '#/games/data/modes/types';
import {GROUP_STATES, isMatchStateIn} from '#/matchmaking/data/match/constants';
import {findFactionKeyForUser} from '#/matchmaking/data/match/factions';
import {
  makeSelectIsCurrentUserCaptain,
  selectLedFactionKey,
} from '#/matchmaking/data/match/matchroomSelectors';
import {MatchState} from '#/matchmaking/data/match/types';
import {isLive, selectAllUserMatches, selectUserMatch} from './selectors';
import {userMatchKey} from './slice';
import type {UserMatch} from './types';

interface WithMatchId {
  matchId: string;
}

interface WithEntityId {
  entityId: string;
}

/** The signed-in user's records by key, in the order in which they came; nothing signed out. */
export const makeSelectCurrentUserMatches = () =>
  createStableSelector([selectAllUserMatches, selectCurrentUserId], (all, userId) =>
    userId === undefined
      ? undefined
      : Object.fromEntries(
          Object.entries(all).filter(([key]) => key.startsWith(userMatchKey(userId, ''))),
        ),
  );

type Matches = Record<string, UserMatch> | undefined;

const pick = (matches: Matches, isWanted: (match: UserMatch) => boolean) =>
  matches && Object.values(matches).filter(isWanted);

const byEntity = (_: RootState, args: WithEntityId) => args.entityId;

export const makeSelectCurrentUserLiveUserMatches = () =>
  createStableSelector([makeSelectCurrentUserMatches()], matches => pick(matches, isLive));

export const makeSelectUserMatchesByEntity = () =>
  createStableSelector([makeSelectCurrentUserMatches(), byEntity], (matches, entityId) =>
    pick(matches, ({entity}) => entity?.id === entityId),
  );

/** Here a match that waits for check-in counts too. */
export const makeSelectCurrentUserLiveUserMatchesByEntity = () =>
  createStableSelector([makeSelectCurrentUserMatches(), byEntity], (matches, entityId) =>
    pick(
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
    (matches, matchState) => pick(matches, ({state}) => state === matchState),
  );

const selectMatchesByState = makeSelectCurrentUserMatchesByState();

/** The match that the player is asked to accept. One that they only organise asks nothing. */
export const selectCurrentUserCheckin = (state: RootState): UserMatch | undefined => {
  const found = selectMatchesByState(state, {matchState: MatchState.CheckIn});
  return found?.find(({playing}) => playing !== false);
};

const selectLiveMatches = makeSelectCurrentUserLiveUserMatches();

const {CheckIn, Substitution, CaptainPick, Voting, Configuring, Ready} = MatchState;

/**
 * The one that needs the player now: what asks to be accepted, then the line-up that has to be chosen,
 * then what begins. Any other is merely still there. Of several alike the last counts.
 */
export function mostUrgentOf(matches: UserMatch[] = []): UserMatch | undefined {
  const lastIn = (...states: MatchState[]) =>
    matches.filter(({state}) => isMatchStateIn(states, state)).at(-1);
  return (
    matches.find(({state}) => state === CheckIn) ??
    lastIn(Substitution) ??
    lastIn(CaptainPick, Voting, Configuring, Ready) ??
    matches.at(-1)
  );
}

/** The match that the player is in now. */
export const selectCurrentUserLiveMatch = (state: RootState): UserMatch | undefined =>
  mostUrgentOf(selectLiveMatches(state));

const selectIsCaptain = makeSelectIsCurrentUserCaptain();

/** Captains choose line-ups, players and maps in turns that are as short as the time to accept. */
export const selectIsChoosing = (state: RootState): boolean =>
  (selectLiveMatches(state) ?? []).some(({id: matchId, state: step}) =>
    step === Substitution
      ? selectLedFactionKey(state, {matchId})
      : isMatchStateIn([CaptainPick, Voting], step) && selectIsCaptain(state, {matchId}),
  );

function selectOwnMatch(state: RootState, {matchId}: WithMatchId): UserMatch | undefined {
  const userId = selectCurrentUserId(state);
  return userId === undefined ? undefined : selectUserMatch(state, {matchId, userId});
}

const selectOwnFactionKey = (state: RootState, args: WithMatchId) =>
  findFactionKeyForUser(selectOwnMatch(state, args)?.teams, selectCurrentUserId(state));

// These find a stored record or a key, so there is nothing for a view to remember.
export const makeSelectCurrentUserMatch = () => selectOwnMatch;
export const makeSelectCurrentUserFactionId = () => selectOwnFactionKey;

export const selectIsFfa = (state: RootState, matchId: string): boolean =>
  selectOwnMatch(state, {matchId})?.gameModeType === GameModeType.Ffa;

export const selectUserFactionName = (state: RootState, args: WithMatchId) =>
  selectOwnMatch(state, args)?.teams?.[selectOwnFactionKey(state, args) ?? '']?.name;

const OPPONENT: Record<string, string> = {faction1: 'faction2', faction2: 'faction1'};

export const selectOpponentFactionNickname = (state: RootState, args: WithMatchId) => {
  if (selectIsFfa(state, args.matchId)) return undefined;
  const opponent = OPPONENT[selectOwnFactionKey(state, args) ?? ''];
  return selectOwnMatch(state, args)?.teams?.[opponent ?? '']?.name;
};
