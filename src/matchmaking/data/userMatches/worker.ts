import {call, delay, fork, put, takeEvery} from 'redux-saga/effects';
import type {RootState} from '#/app/rootReducer';
import {deleteDraft, selectDrafts} from '#/core/memory/drafts';
import {createSelectRequestByArgs} from '#/core/requests/selectors';
import {REFETCH_AFTER_CHANGE, type RequestOptions, RequestStatus} from '#/core/requests/types';
import {select} from '#/core/workers/effects';
import {isolateErrors} from '#/core/workers/errorHandling';
import {putThunk} from '#/core/workers/putThunk';
import {waitUntil} from '#/core/workers/waitUntil';
import {isMatchStateIn, STATES_BEFORE_READY} from '#/matchmaking/data/match/constants';
import {getMatch} from '#/matchmaking/data/match/requests';
import {selectMatch} from '#/matchmaking/data/match/selectors';
import {MatchState} from '#/matchmaking/data/match/types';
import {
  makeSelectCurrentUserMatch,
  makeSelectCurrentUserMatches,
  selectCurrentUserCheckin,
} from './currentUserSelectors';
import {userMatchesUpdated} from './events';
import {getUserMatches} from './requests';
import type {UserMatch} from './types';

/**
 * How long to wait after an event before the match is refetched. If the match room is open, it
 * usually receives another event with the same change in the meantime, and no refetch is needed.
 */
const ROOM_EVENT_DELAY_MS = 500;

const selectListedMatch = makeSelectCurrentUserMatch();
const selectMatchRequest = createSelectRequestByArgs(getMatch);

/**
 * If a match is being fetched, waits until the request has finished. Before that, the caller can't
 * tell whether the stored match is outdated. Returns whether the last request has failed.
 */
function* waitForMatchRequest(matchId: string): Generator<unknown, boolean> {
  const selectStatus = (state: RootState) => selectMatchRequest(state, {matchId})?.status;
  const isNotLoading = (state: RootState) => selectStatus(state) !== RequestStatus.Loading;
  yield call(waitUntil, isNotLoading, [getMatch.success.type, getMatch.failure.type]);
  return (yield* select(selectStatus)) === RequestStatus.Failed;
}

const selectCurrentUserMatches = makeSelectCurrentUserMatches();
const selectCurrentUserMatchList = (state: RootState) =>
  Object.values(selectCurrentUserMatches(state) ?? {});

/**
 * Refetches a match if its stored state differs from the state in the player's list. Otherwise,
 * status bars and match rooms would display an outdated match after an event was lost.
 */
function* refetchMatchIfOutdated(
  {id: matchId, state}: UserMatch,
  options?: RequestOptions,
): Generator {
  const hasFailed = yield* waitForMatchRequest(matchId);
  const match = yield* select(selectMatch, {matchId});
  // A match without a version contains only a few fields from events. If the match isn't stored at
  // all, refetch it only if its last request failed.
  const isOutdated = match ? !match.version || match.state !== state : hasFailed;
  if (isOutdated) yield putThunk(getMatch({matchId}, {isBackground: true, ...options}));
}

function* handleMatchUpdated({payload: {entity}}: {payload: {entity: UserMatch}}): Generator {
  yield delay(ROOM_EVENT_DELAY_MS);
  // `force` skips the delay after failed requests, because there is a new change to fetch.
  yield* refetchMatchIfOutdated(entity, {force: true});
  if (!isMatchStateIn(STATES_BEFORE_READY, entity.state)) return;
  // If an admin lets the teams play again, the scores of the previous game are obsolete. But if the
  // match is still waiting for its result, the event was outdated.
  const args = {matchId: entity.id};
  const hasFailed = yield* waitForMatchRequest(entity.id);
  const match = (yield* select(selectMatch, args)) ?? (yield* select(selectListedMatch, args));
  const isWaitingForResult =
    match?.state === MatchState.ManualResult || match?.state === MatchState.Paused;
  if (!hasFailed && !isWaitingForResult) yield put(deleteDraft(`results ${entity.id}`));
}

/**
 * Deletes the scores that a captain entered for matches that are now over or are played again. The
 * form can't delete them, because the captain might not open the form in the meantime.
 */
function* deleteObsoleteResultDrafts(currentMatches: readonly UserMatch[]): Generator {
  const draftKeys = Object.keys(yield* select(selectDrafts));
  for (const draftKey of draftKeys) {
    const [draftType, matchId] = draftKey.split(' ');
    const match = currentMatches.find(({id}) => id === matchId);
    const isObsolete = !match || isMatchStateIn(STATES_BEFORE_READY, match.state);
    if (draftType === 'results' && isObsolete) yield put(deleteDraft(`results ${matchId}`));
  }
}

/** Refetches the player's stored matches when the player's list shows that they are outdated. */
export function* syncCurrentUserMatches(): Generator {
  let previousMatches: UserMatch[] = [];

  function* storePreviousMatches(): Generator {
    previousMatches = yield* select(selectCurrentUserMatchList);
  }

  function* handleMatchesLoaded(): Generator {
    // Always refetch the match that the player has to accept. The check-in screen needs all of its
    // fields, and the player might have accepted the match on another device.
    const checkIn = yield* select(selectCurrentUserCheckin);
    if (checkIn) yield putThunk(getMatch({matchId: checkIn.id}, REFETCH_AFTER_CHANGE));
    const currentMatches = yield* select(selectCurrentUserMatchList);
    for (const match of currentMatches) yield fork(refetchMatchIfOutdated, match);
    // Matches that are no longer in the list are over, so their stored state should be `Finished`.
    const removedMatches = previousMatches.filter(
      ({id}) => !currentMatches.some(match => match.id === id),
    );
    for (const match of removedMatches)
      yield fork(refetchMatchIfOutdated, {...match, state: MatchState.Finished});
    yield* deleteObsoleteResultDrafts(currentMatches);
  }

  yield takeEvery(getUserMatches.request.type, isolateErrors(storePreviousMatches));
  yield takeEvery(getUserMatches.success.type, isolateErrors(handleMatchesLoaded));
  yield takeEvery(userMatchesUpdated.dataActionType, isolateErrors(handleMatchUpdated));
}
