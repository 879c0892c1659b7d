/*
 * Asks the server to mark a recipient as read while the unread number isn't 0. Attempts form a
 * chain: each failure sets one timer, which hands the increased failure count to the next attempt,
 * and a success ends the chain.
 */
import {useEffect, useEffectEvent} from 'react';
import {useAwaitableDispatch} from '#/core/requests/createUseDispatchableRequestHook';
import {makeDecayer} from '#/core/time/backoff';
import {useMarkActivitiesAsRead} from './hooks';
import type {Recipient} from './types';

const retryDelay = makeDecayer({size: 5000, decay: 2, maxSize: 60_000});

/** Marks what somebody sees as read. While that fails it is tried again, ever less often. */
export function useReadMarks(recipient: Recipient | undefined, unread: number): void {
  const {dispatchRequest} = useAwaitableDispatch(useMarkActivitiesAsRead());
  const mark = useEffectEvent(async () => {
    // Without a recipient, this resolves without a request, so the attempt counts as done and
    // isn't repeated.
    if (recipient) await dispatchRequest(recipient, {force: true});
  });
  useEffect(() => {
    if (unread === 0) return undefined;
    let isOver = false;
    let timer: ReturnType<typeof setTimeout> | undefined;
    const attempt = async (failures: number) => {
      try {
        await mark();
      } catch {
        if (!isOver) timer = setTimeout(attempt, retryDelay(failures), failures + 1);
      }
    };
    void attempt(0);
    return () => {
      isOver = true;
      clearTimeout(timer);
    };
  }, [unread]);
}
