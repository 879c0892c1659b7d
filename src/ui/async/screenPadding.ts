import {useSafeAreaInsets} from 'react-native-safe-area-context';
import {sizing} from '#/ui/theme/tokens';

/** Distance from the edge of the screen to headings, images, texts and cards. */
export const SCREEN_PADDING = sizing(4);

/** Space beside a `ListContent`. With the row's own padding, this adds up to `SCREEN_PADDING`. */
export const ROW_INSET = sizing(2);

/** Returns the bottom padding of scrollable content, so that no bar covers the last rows. */
export const useBottomPadding = (): number => useSafeAreaInsets().bottom + SCREEN_PADDING;
