import {takeLeading} from 'redux-saga/effects';
import {pollTick, selectIsSlowPollDue} from '#/core/device/resumeCount';
import {select} from './effects';

/**
 * Calls `poll` every 30 seconds while there is no realtime connection. Use this for data that no
 * component refetches. No call starts before the previous one has ended.
 */
export function* pollWithoutRealtime(poll: () => unknown): Generator {
  yield takeLeading(pollTick.type, function* pollIfDue(): Generator {
    if (yield* select(selectIsSlowPollDue)) yield poll();
  });
}
