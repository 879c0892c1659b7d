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
const ROOM_HEARS_WITHIN_MS = 500;

const findRecord = createSelectRequestByArgs(getMatch);

/**
 * Goes on once no answer about the match is on its way, which may be older than what is known. Gives
 * whether the last was a failure.
 */
function* untilMatchSettles(matchId: string): Generator {
  const statusOf = (state: RootState) => findRecord(state, {matchId})?.status;
  const isSettled = (state: RootState) => statusOf(state) !== RequestStatus.Loading;
  yield call(waitUntil, isSettled, [getMatch.success.type, getMatch.failure.type]);
  return (yield select(statusOf)) === RequestStatus.Failed;
}

const selectOwnRecords = makeSelectCurrentUserMatches();
const selectOwnMatches = (state: RootState) => Object.values(selectOwnRecords(state) ?? {});

/** Bars and rooms show the match itself, which may lack what the player's own list has heard. */
function* catchUp({id: matchId, state}: UserMatch, options?: RequestOptions): Generator {
  const hasFailed = yield* untilMatchSettles(matchId);
  const match = (yield select(selectMatch, {matchId})) as Match | undefined;
  // One without a version is a few pushed fields.
  const isOutdated = match ? !match.version || match.state !== state : hasFailed;
  if (isOutdated) yield putThunk(getMatch({matchId}, {isBackground: true, ...options}));
}

function* takePush({payload}: {payload: {entity: UserMatch}}): Generator {
  yield delay(ROOM_HEARS_WITHIN_MS);
  // A change is worth a call, however often the last ones have failed.
  yield* catchUp(payload.entity, {force: true});
}

/** Scores that were typed for a match count until it is over, whether or not its form is opened again. */
function* forgetResults(listed: readonly UserMatch[]): Generator {
  const forms = Object.keys(yield select(selectDrafts)) as DraftKey[];
  for (const form of forms) {
    const [kind, matchId] = form.split(' ');
    if (kind === 'results' && !listed.some(({id}) => id === matchId)) yield put(deleteDraft(form));
  }
}

/** Keeps the player's matches, as far as they are held, as their list says. */
export function* keepOwnMatches(): Generator {
  let known: UserMatch[] = [];

  function* noteKnown(): Generator {
    known = (yield select(selectOwnMatches)) as UserMatch[];
  }

  function* takeList(): Generator {
    // It is needed whole, and the player may have accepted it on another device.
    const checkIn = (yield select(selectCurrentUserCheckin)) as UserMatch | undefined;
    if (checkIn) yield putThunk(getMatch({matchId: checkIn.id}, REFETCH_AFTER_CHANGE));
    const listed = (yield select(selectOwnMatches)) as UserMatch[];
    for (const match of listed) yield fork(catchUp, match);
    // One that the list no longer has is over.
    const gone = known.filter(({id}) => !listed.some(match => match.id === id));
    for (const match of gone) yield fork(catchUp, {...match, state: MatchState.Finished});
    yield* forgetResults(listed);
  }

  yield takeEvery(getUserMatches.request.type, isolateErrors(noteKnown));
  yield takeEvery(getUserMatches.success.type, isolateErrors(takeList));
  yield takeEvery(userMatchesUpdated.dataActionType, isolateErrors(takePush));
}
