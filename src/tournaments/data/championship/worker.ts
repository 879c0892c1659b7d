import {takeEvery} from 'redux-saga/effects';
import {type FailedAction, REFETCH_AFTER_CHANGE} from '#/core/requests/types';
import {isNotFound} from '#/core/rest/errors';
import {putThunk} from '#/core/workers/putThunk';
import {joinChampionship} from '../subscriptions/requests';
import {getChampionship} from './requests';
import type {WithChampionshipId} from './types';

/**
 * Refetches a tournament if joining it returns a 404. The tournament might have been deleted, and
 * its page must then stop offering to join.
 */
export function* watchDeletedTournaments(): Generator {
  yield takeEvery(
    joinChampionship.failure.type,
    function* ({payload, meta}: FailedAction<WithChampionshipId>) {
      const {championshipId} = meta.request.args;
      if (isNotFound(payload))
        yield putThunk(getChampionship({championshipId}, REFETCH_AFTER_CHANGE));
    },
  );
}
