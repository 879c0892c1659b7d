import {
  ImpactFeedbackStyle,
  impactAsync,
  NotificationFeedbackType,
  notificationAsync,
} from 'expo-haptics';

/** What a finger can be told. A phone without a haptic engine vibrates instead. */
const COMMON = {
  impactLight: () => impactAsync(ImpactFeedbackStyle.Light),
  impactMedium: () => impactAsync(ImpactFeedbackStyle.Medium),
  impactHeavy: () => impactAsync(ImpactFeedbackStyle.Heavy),
  notificationSuccess: () => notificationAsync(NotificationFeedbackType.Success),
  notificationWarning: () => notificationAsync(NotificationFeedbackType.Warning),
  notificationError: () => notificationAsync(NotificationFeedbackType.Error),
};

/** Android's own effects are silent where touch feedback is switched off; these are felt always. */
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
