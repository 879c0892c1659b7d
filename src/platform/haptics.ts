import {
  ImpactFeedbackStyle,
  impactAsync,
  NotificationFeedbackType,
  notificationAsync,
} from 'expo-haptics';

/** The effects that exist on both platforms. Android plays them as short vibrations. */
const COMMON = {
  impactLight: () => impactAsync(ImpactFeedbackStyle.Light),
  impactMedium: () => impactAsync(ImpactFeedbackStyle.Medium),
  impactHeavy: () => impactAsync(ImpactFeedbackStyle.Heavy),
  notificationSuccess: () => notificationAsync(NotificationFeedbackType.Success),
  notificationWarning: () => notificationAsync(NotificationFeedbackType.Warning),
  notificationError: () => notificationAsync(NotificationFeedbackType.Error),
};

/**
 * Android has its own effects with these names, but they don't work if the user has turned off
 * touch feedback. Therefore, effects from `COMMON` replace them.
 */
const ANDROID = {
  clockTick: COMMON.impactLight,
  contextClick: COMMON.impactLight,
  keyboardPress: COMMON.impactMedium,
  keyboardRelease: COMMON.impactLight,
  keyboardTap: COMMON.impactMedium,
  textHandleMove: COMMON.impactLight,
  virtualKey: COMMON.impactMedium,
  virtualKeyRelease: COMMON.impactLight,
  longPress: COMMON.impactHeavy,
};

export const haptics = {common: COMMON, android: ANDROID};
