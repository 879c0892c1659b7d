import {select, takeLeading} from 'redux-saga/effects';
import {nothingPushed, selectIsSilentTurn} from '#/core/device/gaps';

/**
 * For what every screen may show and no view reads: does it each half minute while nothing can be
 * pushed. Whoever is still at it goes on.
 */
export function* inSilence(read: () => unknown): Generator {
  yield takeLeading(nothingPushed.type, function* takeTurn(): Generator {
    if (yield select(selectIsSilentTurn)) yield read();
  });
}
