import type {SagaIterator} from 'redux-saga';
import {select, takeEvery} from 'redux-saga/effects';
import {AFTER_CHANGE} from '#/core/requests/types';
import {putCommand} from '#/core/workers/putCommand';
import {matchDemocracyUpdated} from './events';
import {getMatchDemocracy} from './requests';
import {selectMatchDemocracy} from './selectors';
import {isBehind} from './slice';
import type {MatchDemocracy} from './types';

/** A push that goes back is late, or an admin has had the vote begin anew: only the service knows. */
export function* watchRestartedVotes(): SagaIterator {
  yield takeEvery(
    matchDemocracyUpdated.dataActionType,
    function* fetchIfBehind({
      payload: {entity},
    }: {
      type: string;
      payload: {entity: MatchDemocracy};
    }) {
      const matchId = entity.match_id;
      const held = (yield select(selectMatchDemocracy, {matchId})) as MatchDemocracy | undefined;
      if (held && isBehind(entity, held))
        yield putCommand(getMatchDemocracy({matchId}, AFTER_CHANGE));
    },
  );
}
