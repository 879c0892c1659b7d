import type {SagaIterator} from 'redux-saga';
import {takeEvery} from 'redux-saga/effects';
import {select} from '#/core/workers/effects';
import {putThunk} from '#/core/workers/putThunk';
import * as events from './events';
import {getMatch} from './requests';
import {selectMatch} from './selectors';
import {isOlderVersion, isPartialUpdate} from './slice';
import type {Match} from './types';

const EVENTS = [events.matchUpdated, events.matchStateUpdated, ...events.MERGED_MATCH_EVENTS].map(
  event => event.dataActionType,
);

type MatchEventAction = {type: string; payload: {entity?: Match}};

/**
 * Refetches a match after an event that might be incomplete or outdated. For example, an event can
 * report that a match is ready, but not where it is played. Also fetches matches of which only a
 * few fields are known.
 */
export function* watchMatchEvents(): SagaIterator {
  yield takeEvery(
    EVENTS,
    function* refetchIfPartial({payload: {entity}}: MatchEventAction): Generator {
      if (!entity) return;
      const stored = yield* select(selectMatch, {matchId: entity.id});
      const forceNew = isPartialUpdate(entity) || isOlderVersion(entity, stored);
      if (forceNew || !stored?.state)
        yield putThunk(getMatch({matchId: entity.id}, {forceNew, force: true, isBackground: true}));
    },
  );
}
