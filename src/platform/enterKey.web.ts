import type {TextInputProps} from 'react-native';
import {isDesktop} from './desktop';

type KeyEvent = {nativeEvent: object; preventDefault(): void};

/** Calls `onEnter` instead of adding a line. Exported for tests. */
export function handleEnterKey(event: KeyEvent, onEnter: () => void): void {
  const {key, shiftKey, repeat, isComposing, keyCode} = event.nativeEvent as KeyboardEvent;
  // While a word is being composed, as in Japanese, Enter only finishes the word. Safari reports
  // this by the key code 229.
  if (key !== 'Enter' || shiftKey || isComposing || keyCode === 229) return;
  event.preventDefault();
  // A held key must not send a message right after it has chosen a mention.
  if (!repeat) onEnter();
}

/** On a desktop, returns the props with which Enter calls `onEnter`, and Shift+Enter adds a line. */
export const getEnterKeyProps = (onEnter: () => void): Pick<TextInputProps, 'onKeyPress'> =>
  isDesktop ? {onKeyPress: event => handleEnterKey(event, onEnter)} : {};
