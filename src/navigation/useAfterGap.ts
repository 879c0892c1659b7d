import {useIsFocused} from '@react-navigation/native';
import {useEffect, useEffectEvent, useRef} from 'react';
import {selectGapCount} from '#/core/device/gaps';
import {useAppSelector} from '#/core/store/hooks';

/**
 * For a view that follows pushes: fetches again, past the cache, when the realtime connection has
 * resumed or the app is back. A view that is covered then does so once it is in front again.
 */
export function useAfterGap(revalidate: (options: {force: true}) => void): void {
  const gaps = useAppSelector(selectGapCount);
  const isFocused = useIsFocused();
  const caughtUp = useRef(gaps);
  const catchUp = useEffectEvent(() => revalidate({force: true}));
  useEffect(() => {
    if (!isFocused || gaps <= caughtUp.current) return;
    caughtUp.current = gaps;
    catchUp();
  }, [gaps, isFocused]);
}
