import {AccessibilityInfo} from 'react-native';

/**
 * Says a text to those who hear the screen, after what is being said. What is urgent is said at once
 * and to its end: else VoiceOver drops it for the first element of a screen that opens.
 */
export const announceToScreenReader = (text: string, isUrgent: boolean): void =>
  AccessibilityInfo.announceForAccessibilityWithOptions(
    text,
    isUrgent ? {priority: 'high'} : {queue: true},
  );
