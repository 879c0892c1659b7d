import {Platform} from 'react-native';

/**
 * Lets a text field keep the focus when a button inside this view is clicked. Phones always do
 * that, but a mouse would move the focus to the button.
 */
export const keepFocusProps = Platform.select({
  web: {onMouseDown: (event: {preventDefault(): void}) => event.preventDefault()},
  default: {},
});
