import {useSafeAreaInsets} from 'react-native-safe-area-context';
import {sizing} from '#/ui/theme/tokens';

/** From the side of the screen to where headings, pictures, texts and cards begin. */
export const SCREEN_PADDING = sizing(4);

/** Beside a `ListContent`, whose own padding makes up the rest of the edge. */
export const ROW_INSET = sizing(2);

/** What scrolls ends above all that covers the foot of its screen. */
export const useBottomPadding = (): number => useSafeAreaInsets().bottom + SCREEN_PADDING;
