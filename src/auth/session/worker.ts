import type {UnknownAction} from '@reduxjs/toolkit';
import {buffers, eventChannel} from 'redux-saga';
import {delay, put} from 'redux-saga/effects';
import {selectAccount} from '#/auth/currentUser/account';
import {bindUserBetaTagAdded} from '#/auth/realtime/privateUserChannel';
import {getSessionNumber} from '#/core/store/session';
import {getWorkerRetryDelay} from '#/core/time/backoff';
import {select} from '#/core/workers/effects';
import {putFromChannel} from '#/core/workers/putFromChannel';
import {addUserTag, setAccount} from './actions';
import {fetchAccount} from './fetchAccount';

export const createPrivateUserBindingsEventChannel = (userId: string) =>
  eventChannel<UnknownAction>(
    emit => bindUserBetaTagAdded(userId, ({tag}) => emit(addUserTag(tag))),
    buffers.expanding(),
  );

/** Adds a beta tag to the stored account when the server sends one. Runs until it is canceled. */
export function* subscribePrivateUserChannel(userId: string): Generator {
  yield* putFromChannel(createPrivateUserBindingsEventChannel(userId));
}

/**
 * Refetches the account, with retries until that succeeds. Doesn't dispatch
 * `fetchCurrentSessionSuccess`, because that action also starts workers that must start only once
 * per sign-in.
 */
export function* refreshAccount(): Generator {
  const session = getSessionNumber();
  for (let attempt = 0; ; attempt++) {
    if (!(yield* select(selectAccount))) return;
    try {
      const {data} = yield* fetchAccount();
      // If the player has signed out meanwhile, the response must not restore the account.
      if (session === getSessionNumber()) yield put(setAccount(data.payload));
      return;
    } catch {
      yield delay(getWorkerRetryDelay(attempt));
    }
  }
}
