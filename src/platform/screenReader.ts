import {AccessibilityInfo} from 'react-native';

/**
 * Announces a text to screen reader users. An urgent text interrupts the current announcement, and
 * VoiceOver reads the urgent text even if a new screen opens. Other texts wait for their turn.
 */
export const announceToScreenReader = (text: string, isUrgent: boolean): void =>
  AccessibilityInfo.announceForAccessibilityWithOptions(
    text,
    isUrgent ? {priority: 'high'} : {queue: true},
  );
