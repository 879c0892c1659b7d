import {call} from 'redux-saga/effects';
import {selectAccount} from '#/auth/currentUser/account';
import {resendUntilResponse} from '#/core/rest/resendUntilResponse';
import {runEffect, select} from '#/core/workers/effects';
import {getCurrentSession} from './api';

type AccountResponse = Awaited<ReturnType<typeof getCurrentSession>>;

/**
 * No screen opens without the account, so this uses a longer timeout than usual and resends the
 * request until a response arrives.
 */
const getFirstSession = () => resendUntilResponse(() => getCurrentSession({timeout: 60_000}));

/**
 * Fetches the account. If the stored account changes during the request, the response might be
 * older than that change, so the request is repeated.
 */
export function* fetchAccount(): Generator<unknown, AccountResponse> {
  while (true) {
    const previousAccount = yield* select(selectAccount);
    const response = yield* runEffect(call(previousAccount ? getCurrentSession : getFirstSession));
    const currentAccount = yield* select(selectAccount);
    if (!previousAccount || !currentAccount || previousAccount === currentAccount) return response;
  }
}
