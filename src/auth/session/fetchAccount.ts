import {call, select} from 'redux-saga/effects';
import {selectAccount} from '#/auth/currentUser/account';
import type {CallOptions} from '#/core/rest/client';
import {getCurrentSession} from './api';

type Answer = Awaited<ReturnType<typeof getCurrentSession>>;

/**
 * The account as the service has it. What has changed it while the answer was on its way is newer
 * than that answer: another one is asked for.
 */
export function* fetchAccount(options?: CallOptions): Generator<unknown, Answer> {
  while (true) {
    const held = yield select(selectAccount);
    const answer = (yield call(getCurrentSession, options)) as Answer;
    const current = yield select(selectAccount);
    if (!held || !current || held === current) return answer;
  }
}
