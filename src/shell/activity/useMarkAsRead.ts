/*
 * Sends a mark-as-read request as long as there are unread activities, and repeats it after each
 * failure until one succeeds or the effect is cleaned up. Each run of the effect has its own flag
 * and timer, so a changed unread count starts again at once with a failure count of 0.
 */
import {useEffect, useEffectEvent} from 'react';
import {useAwaitableDispatch} from '#/core/requests/createUseDispatchableRequestHook';
import {makeDecayer} from '#/core/time/backoff';
import {useMarkActivitiesAsRead} from './hooks';
import type {Recipient} from './types';

/** Retry after 5 seconds, then after 10, 20 and 40 seconds, and then every minute. */
const getRetryDelay = makeDecayer({size: 5000, decay: 2, maxSize: 60_000});

/** Marks the recipient's activities as read. Failed requests are repeated with growing delays. */
export function useMarkAsRead(recipient: Recipient | undefined, unreadCount: number): void {
  const {dispatchRequest} = useAwaitableDispatch(useMarkActivitiesAsRead());
  const markAsRead = useEffectEvent(async () => {
    if (recipient) await dispatchRequest(recipient, {force: true});
  });
  useEffect(() => {
    if (unreadCount === 0) return undefined;
    let isCancelled = false;
    let timer: ReturnType<typeof setTimeout> | undefined;
    const attempt = async (failureCount: number) => {
      try {
        await markAsRead();
      } catch {
        // Clearing the timer can't stop a request that is still in flight, so a late failure
        // checks the flag before it schedules another attempt.
        if (!isCancelled)
          timer = setTimeout(attempt, getRetryDelay(failureCount), failureCount + 1);
      }
    };
    void attempt(0);
    return () => {
      isCancelled = true;
      clearTimeout(timer);
    };
  }, [unreadCount]);
}
