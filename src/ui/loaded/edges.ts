import {createContext, use} from 'react';
import {useSafeAreaInsets} from 'react-native-safe-area-context';
import {sizing} from '#/ui/theme/tokens';

/** From the side of the screen to where headings, pictures, texts and cards begin. */
export const EDGE = sizing(4);

/** Beside a `ListContent`, whose own padding makes up the rest of the edge. */
export const ROW_INSET = sizing(2);

/** How high a bar lies over the end of the screens. */
export const CoveredHeight = createContext(0);

/** What scrolls ends above the phone's own bar, and above one that lies over it. */
export const useBottomSpace = (): number => useSafeAreaInsets().bottom + EDGE + use(CoveredHeight);
