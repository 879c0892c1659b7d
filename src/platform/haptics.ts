import {
  AndroidHaptics,
  ImpactFeedbackStyle,
  impactAsync,
  NotificationFeedbackType,
  notificationAsync,
  performAndroidHapticsAsync,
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

const ANDROID = {
  clockTick: () => performAndroidHapticsAsync(AndroidHaptics.Clock_Tick),
  contextClick: () => performAndroidHapticsAsync(AndroidHaptics.Context_Click),
  keyboardPress: () => performAndroidHapticsAsync(AndroidHaptics.Keyboard_Press),
  keyboardRelease: () => performAndroidHapticsAsync(AndroidHaptics.Keyboard_Release),
  keyboardTap: () => performAndroidHapticsAsync(AndroidHaptics.Keyboard_Tap),
  textHandleMove: () => performAndroidHapticsAsync(AndroidHaptics.Text_Handle_Move),
  virtualKey: () => performAndroidHapticsAsync(AndroidHaptics.Virtual_Key),
  virtualKeyRelease: () => performAndroidHapticsAsync(AndroidHaptics.Virtual_Key_Release),
  longPress: () => performAndroidHapticsAsync(AndroidHaptics.Long_Press),
};

export const haptics = {common: COMMON, android: ANDROID};
