import {useEffect, useEffectEvent, useRef} from 'react';
import {useAppSelector} from '#/core/store/hooks';
import {selectResumeCount} from './resumeCount';

/** Calls `onResume` after a disconnection or a return to the app, as soon as `isReady` is true. */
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
