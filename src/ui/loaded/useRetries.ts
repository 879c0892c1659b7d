import {useEffect, useEffectEvent, useRef} from 'react';
import {RequestStatus} from '#/core/requests/types';
import {isNotFound} from '#/core/rest/errors';
import {makeDecayer} from '#/core/time/decayer';
import type {Loading} from './loading';

const pauseAfterFailure = makeDecayer({size: 5000, decay: 2, maxSize: 120_000});

/**
 * What can't be read again looks as true as ever, so whoever shows a match goes on asking for it. What
 * is covered waits until it is in front again.
 */
export function useRetries({status, error, revalidate}: Loading, isInFront = true): void {
  const failures = useRef(0);
  const retry = useEffectEvent(() => revalidate());
  const canHelp = Boolean(error) && !isNotFound(error);
  useEffect(() => {
    if (status === RequestStatus.Loaded || !isInFront) failures.current = 0;
    if (!canHelp || !isInFront) return;
    const timer = setTimeout(() => retry(), pauseAfterFailure(failures.current));
    failures.current += 1;
    return () => clearTimeout(timer);
  }, [status, canHelp, isInFront]);
}
