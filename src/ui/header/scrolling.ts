import type {SharedValue} from 'react-native-reanimated';

/** Vertical scroll offset of a page, which animates the page's header, cover image and avatar. */
export type ScrollAnimatedValue = SharedValue<number>;

/** Scroll offset at which the header, cover image and avatar finish their animations, in pixels. */
export const SCROLL_DISTANCE = 120;

export const AVATAR_HEIGHT = 80;
export const NAME_PADDING_TOP = 16;
export const NAME_HEIGHT = 32;
export const FOLLOWERS_PADDING_BOTTOM = 16;
export const FOLLOWERS_HEIGHT = 16;
