import {useIsFocused} from '@react-navigation/native';
import {useGapEnd} from '#/core/device/useGapEnd';

/**
 * For a view that follows pushes: fetches again, past the cache, when the realtime connection has
 * resumed or the app is back. A view that is covered then does so once it is in front again.
 */
export function useAfterGap(revalidate: (options: {force: true}) => void): void {
  useGapEnd(() => revalidate({force: true}), useIsFocused());
}
