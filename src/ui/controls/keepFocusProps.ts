import {Platform} from 'react-native';
import {isDesktop} from '#/platform/desktop';

/**
 * Lets a text field keep the focus when a button inside this view is clicked. Phones always do
 * that, but a mouse would move the focus to the button.
 */
export const keepFocusProps = Platform.select({
  web: {onMouseDown: (event: {preventDefault(): void}) => event.preventDefault()},
  default: {},
});

/** Like `keepFocusProps`, but phones' browsers still close their keyboard when a button is pressed. */
export const keepDesktopFocusProps = isDesktop ? keepFocusProps : {};
