import type {SagaIterator} from 'redux-saga';
import {call, select, takeEvery} from 'redux-saga/effects';
import type {RootState} from '#/app/rootReducer';
import {createSelectRequestByArgs} from '#/core/requests/selectors';
import {RequestStatus} from '#/core/requests/types';
import {putCommand} from '#/core/workers/putCommand';
import {waitUntil} from '#/core/workers/waitUntil';
import * as events from './events';
import {getMatch} from './requests';
import {selectMatch} from './selectors';
import {isLate} from './slice';
import type {Match} from './types';

const findRecord = createSelectRequestByArgs(getMatch);

/**
 * Goes on once no answer about the match is on its way, which may be older than what is known. Gives
 * whether the last was a failure.
 */
export function* untilMatchSettles(matchId: string): Generator {
  const statusOf = (state: RootState) => findRecord(state, {matchId})?.status;
  const isSettled = (state: RootState) => statusOf(state) !== RequestStatus.Loading;
  yield call(waitUntil, isSettled, [getMatch.success.type, getMatch.failure.type]);
  return (yield select(statusOf)) === RequestStatus.Failed;
}

/** For whoever knows that the match has changed. */
export function* readMatchAnew(matchId: string): Generator {
  yield* untilMatchSettles(matchId);
  yield putCommand(getMatch({matchId}));
}

const ROOM_EVENTS = [
  events.matchUpdated,
  events.matchStateUpdated,
  events.matchResultsUpdated,
  events.matchPartialResultsUpdated,
].map(event => event.dataActionType);

type Pushed = {type: string; payload: {entity?: Match}};

/** Of a push that was overtaken nobody can tell which fields still hold, so the service is asked. */
export function* watchLatePushes(): SagaIterator {
  yield takeEvery(ROOM_EVENTS, function* fetchIfLate({payload: {entity}}: Pushed): Generator {
    if (!entity) return;
    const stored = (yield select(selectMatch, {matchId: entity.id})) as Match | undefined;
    if (isLate(entity, stored)) yield* readMatchAnew(entity.id);
  });
}
