import {AccessibilityInfo} from 'react-native';

/**
 * Announces a text to screen reader users after the current announcement. Urgent texts interrupt
 * that announcement. Their high priority is needed, because VoiceOver would otherwise skip them
 * when a new screen opens.
 */
export const announceToScreenReader = (text: string, isUrgent: boolean): void =>
  AccessibilityInfo.announceForAccessibilityWithOptions(
    text,
    isUrgent ? {priority: 'high'} : {queue: true},
  );
