import {call, select} from 'redux-saga/effects';
import {selectAccount} from '#/auth/currentUser/account';
import {resendUntilResponse} from '#/core/rest/resendUntilResponse';
import {getCurrentSession} from './api';

type AccountResponse = Awaited<ReturnType<typeof getCurrentSession>>;

/** Without the account no screen opens: a service that is slow gets the time that it needs. */
const getFirstSession = () => resendUntilResponse(() => getCurrentSession({timeout: 60_000}));

/**
 * The account as the service has it. What has changed it while the answer was on its way is newer
 * than that answer: another one is asked for.
 */
export function* fetchAccount(): Generator<unknown, AccountResponse> {
  while (true) {
    const previousAccount = yield select(selectAccount);
    const response = (yield call(
      previousAccount ? getCurrentSession : getFirstSession,
    )) as AccountResponse;
    const currentAccount = yield select(selectAccount);
    if (!previousAccount || !currentAccount || previousAccount === currentAccount) return response;
  }
}
