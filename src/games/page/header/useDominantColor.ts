import {useEffect} from 'react';
import {usePrevious} from '#/core/hooks/usePrevious';
import {selectDominantColor, setDominantColor} from '#/core/memory/dominantColor';
import {useAppDispatch, useAppSelector} from '#/core/store/hooks';
import {getColorFromURL} from '#/platform/imageColors';

/**
 * The main colour of a picture; that of the picture before, until it is known. Finding it is work, which
 * can wait until `isEnabled` is set.
 */
export function useDominantColor(
  source: string | undefined,
  isEnabled: boolean,
): string | undefined {
  const dispatch = useAppDispatch();
  const cachedColor = useAppSelector(state => selectDominantColor(state, {source}));
  const previousColor = usePrevious(cachedColor, {skipFalsyValue: true});
  useEffect(() => {
    if (!source || cachedColor || !isEnabled) return;
    getColorFromURL(source).then(
      color => dispatch(setDominantColor(source, color)),
      // The header keeps its gradient, and the next visit tries again.
      () => {},
    );
  }, [source, cachedColor, isEnabled, dispatch]);
  return cachedColor ?? previousColor;
}
