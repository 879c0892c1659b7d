import {call, select} from 'redux-saga/effects';
import {selectAccount} from '#/auth/currentUser/account';
import {resendUntilResponse} from '#/core/rest/resendUntilResponse';
import {getCurrentSession} from './api';

type Answer = Awaited<ReturnType<typeof getCurrentSession>>;

/** Without the account no screen opens: a service that is slow gets the time that it needs. */
const getFirstSession = () => resendUntilResponse(() => getCurrentSession({timeout: 60_000}));

/**
 * The account as the service has it. What has changed it while the answer was on its way is newer
 * than that answer: another one is asked for.
 */
export function* fetchAccount(): Generator<unknown, Answer> {
  while (true) {
    const held = yield select(selectAccount);
    const response = (yield call(held ? getCurrentSession : getFirstSession)) as Answer;
    const current = yield select(selectAccount);
    if (!held || !current || held === current) return response;
  }
}
