import {Platform} from 'react-native';

/**
 * Hides a view from screen readers and, in browsers, from the Tab key, which would otherwise still
 * reach the buttons inside. In browsers, touches then pass through the view.
 */
export const getHiddenProps = (isHidden: boolean) => ({
  'aria-hidden': isHidden,
  ...(Platform.OS === 'web' && {inert: isHidden}),
});
