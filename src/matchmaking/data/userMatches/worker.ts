import {call, delay, fork, put, select, takeEvery} from 'redux-saga/effects';
import type {RootState} from '#/app/rootReducer';
import {type DraftKey, deleteDraft, selectDrafts} from '#/core/memory/drafts';
import {createSelectRequestByArgs} from '#/core/requests/selectors';
import {REFETCH_AFTER_CHANGE, type RequestOptions, RequestStatus} from '#/core/requests/types';
import {isolateErrors} from '#/core/workers/errorHandling';
import {putThunk} from '#/core/workers/putThunk';
import {waitUntil} from '#/core/workers/waitUntil';
import {getMatch} from '#/matchmaking/data/match/requests';
import {selectMatch} from '#/matchmaking/data/match/selectors';
import {type Match, MatchState} from '#/matchmaking/data/match/types';
import {makeSelectCurrentUserMatches, selectCurrentUserCheckin} from './currentUserSelectors';
import {userMatchesUpdated} from './events';
import {getUserMatches} from './requests';
import type {UserMatch} from './types';

/** An open room hears of a change itself, a little sooner or later than the player's list. */
const ROOM_EVENT_DELAY_MS = 500;

const selectMatchRequest = createSelectRequestByArgs(getMatch);

/**
 * Goes on once no answer about the match is on its way, which may be older than what is known. Gives
 * whether the last was a failure.
 */
function* waitForMatchRequest(matchId: string): Generator {
  const selectStatus = (state: RootState) => selectMatchRequest(state, {matchId})?.status;
  const isNotLoading = (state: RootState) => selectStatus(state) !== RequestStatus.Loading;
  yield call(waitUntil, isNotLoading, [getMatch.success.type, getMatch.failure.type]);
  return (yield select(selectStatus)) === RequestStatus.Failed;
}

const selectCurrentUserMatches = makeSelectCurrentUserMatches();
const selectCurrentUserMatchList = (state: RootState) =>
  Object.values(selectCurrentUserMatches(state) ?? {});

/** Bars and rooms show the match itself, which may lack what the player's own list has heard. */
function* refetchMatchIfOutdated(
  {id: matchId, state}: UserMatch,
  options?: RequestOptions,
): Generator {
  const hasFailed = yield* waitForMatchRequest(matchId);
  const match = (yield select(selectMatch, {matchId})) as Match | undefined;
  // One without a version is a few pushed fields.
  const isOutdated = match ? !match.version || match.state !== state : hasFailed;
  if (isOutdated) yield putThunk(getMatch({matchId}, {isBackground: true, ...options}));
}

function* handleMatchUpdated({payload}: {payload: {entity: UserMatch}}): Generator {
  yield delay(ROOM_EVENT_DELAY_MS);
  // A change is worth a call, however often the last ones have failed.
  yield* refetchMatchIfOutdated(payload.entity, {force: true});
}

/** Scores that were typed for a match count until it is over, whether or not its form is opened again. */
function* deleteObsoleteResultDrafts(currentMatches: readonly UserMatch[]): Generator {
  const draftKeys = Object.keys(yield select(selectDrafts)) as DraftKey[];
  for (const draftKey of draftKeys) {
    const [draftType, matchId] = draftKey.split(' ');
    if (draftType === 'results' && !currentMatches.some(({id}) => id === matchId))
      yield put(deleteDraft(draftKey));
  }
}

/** Keeps the player's matches, as far as they are held, as their list says. */
export function* syncCurrentUserMatches(): Generator {
  let previousMatches: UserMatch[] = [];

  function* storePreviousMatches(): Generator {
    previousMatches = (yield select(selectCurrentUserMatchList)) as UserMatch[];
  }

  function* handleMatchesLoaded(): Generator {
    // It is needed whole, and the player may have accepted it on another device.
    const checkIn = (yield select(selectCurrentUserCheckin)) as UserMatch | undefined;
    if (checkIn) yield putThunk(getMatch({matchId: checkIn.id}, REFETCH_AFTER_CHANGE));
    const currentMatches = (yield select(selectCurrentUserMatchList)) as UserMatch[];
    for (const match of currentMatches) yield fork(refetchMatchIfOutdated, match);
    // One that the list no longer has is over.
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
