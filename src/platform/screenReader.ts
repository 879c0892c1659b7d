import {AccessibilityInfo} from 'react-native';

/** Says a text to those who hear the screen, after what is being said, as of a screen that opens. */
export const say = (text: string): void =>
  AccessibilityInfo.announceForAccessibilityWithOptions(text, {queue: true});
