import {useEffect, useEffectEvent, useRef} from 'react';
import {useAppSelector} from '#/core/store/hooks';
import {selectResumeCount} from './resumeCount';

/** Acts once after each gap, as soon as the view is ready for it. */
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
