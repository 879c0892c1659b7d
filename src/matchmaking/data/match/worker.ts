import type {SagaIterator} from 'redux-saga';
import {select, takeEvery} from 'redux-saga/effects';
import {putCommand} from '#/core/workers/putCommand';
import * as events from './events';
import {getMatch} from './requests';
import {selectMatch} from './selectors';
import {isLate} from './slice';
import type {Match} from './types';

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
    if (isLate(entity, stored)) yield putCommand(getMatch({matchId: entity.id}, {anew: true}));
  });
}
