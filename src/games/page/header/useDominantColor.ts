import {useEffect} from 'react';
import {usePrevious} from '#/core/hooks/usePrevious';
import {selectDominantColor, setDominantColor} from '#/core/memory/dominantColor';
import {useAppDispatch, useAppSelector} from '#/core/store/hooks';
import {getColorFromURL} from '#/platform/imageColors';

/**
 * The main colour of a picture; that of the picture before, until it is known. Finding it is work, which
 * can wait until the page `isCalm`.
 */
export function useDominantColor(source: string | undefined, isCalm: boolean): string | undefined {
  const dispatch = useAppDispatch();
  const cached = useAppSelector(state => selectDominantColor(state, {source}));
  const last = usePrevious(cached, {skipFalsyValue: true});
  useEffect(() => {
    if (!source || cached || !isCalm) return;
    getColorFromURL(source).then(
      color => dispatch(setDominantColor(source, color)),
      // The header keeps its gradient, and the next visit tries again.
      () => {},
    );
  }, [source, cached, isCalm, dispatch]);
  return cached ?? last;
}
