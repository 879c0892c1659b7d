import {select, takeLeading} from 'redux-saga/effects';
import {pollTick, selectIsSlowPollDue} from '#/core/device/resumeCount';

/**
 * For what every screen may show and no view reads: does it each half minute while nothing can be
 * pushed. Whoever is still at it goes on.
 */
export function* pollWithoutRealtime(poll: () => unknown): Generator {
  yield takeLeading(pollTick.type, function* pollIfDue(): Generator {
    if (yield select(selectIsSlowPollDue)) yield poll();
  });
}
