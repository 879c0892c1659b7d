import type {SharedValue} from 'react-native-reanimated';

/** The vertical scroll offset of an entity's page: the header, the cover and the avatar follow it. */
export type ScrollAnimatedValue = SharedValue<number>;

/** The offset over which they do. */
export const SCROLL_DISTANCE = 120;

export const AVATAR_HEIGHT = 80;
export const NAME_PADDING_TOP = 16;
export const NAME_HEIGHT = 32;
export const FOLLOWERS_PADDING_BOTTOM = 16;
export const FOLLOWERS_HEIGHT = 16;
