import {useEffect} from 'react';
import {usePrevious} from '#/core/hooks/usePrevious';
import {selectDominantColor, setDominantColor} from '#/core/memory/dominantColor';
import {useAppDispatch, useAppSelector} from '#/core/store/hooks';
import {getColorFromURL} from '#/platform/imageColors';

/**
 * Returns the dominant color of an image or, until that color is known, the color of the previous
 * image. Computing a color is slow, so `isEnabled` can postpone it.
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
      // Ignore errors. Without a color, the header shows a gradient, and the color is computed
      // again on the next visit.
      () => {},
    );
  }, [source, cachedColor, isEnabled, dispatch]);
  return cachedColor ?? previousColor;
}
