import {useEffect, useEffectEvent, useRef} from 'react';
import {useAppSelector} from '#/core/store/hooks';
import {selectResumeCount} from './resumeCount';

/**
 * Calls `onResume` when the app has reconnected or has returned to the foreground. While `isReady`
 * is false, the call is postponed.
 */
export function useOnResume(onResume: () => void, isReady = true): void {
  const resumeCount = useAppSelector(selectResumeCount);
  const handledCount = useRef(resumeCount);
  const handleResume = useEffectEvent(onResume);
  useEffect(() => {
    if (!isReady || resumeCount <= handledCount.current) return;
    handledCount.current = resumeCount;
    handleResume();
  }, [resumeCount, isReady]);
}
