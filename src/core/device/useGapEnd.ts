import {useEffect, useEffectEvent, useRef} from 'react';
import {useAppSelector} from '#/core/store/hooks';
import {selectGapCount} from './gaps';

/** Acts once after each gap, as soon as the view is ready for it. */
export function useGapEnd(act: () => void, isReady = true): void {
  const gaps = useAppSelector(selectGapCount);
  const caughtUp = useRef(gaps);
  const catchUp = useEffectEvent(act);
  useEffect(() => {
    if (!isReady || gaps <= caughtUp.current) return;
    caughtUp.current = gaps;
    catchUp();
  }, [gaps, isReady]);
}
