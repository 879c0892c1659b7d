import type {ReactNode} from 'react';
import type {ColorValue, ImageSourcePropType, StyleProp, ViewStyle} from 'react-native';
import type {RootState} from '#/app/rootReducer';
import {createFeedbackSlice} from './createFeedbackSlice';

export interface ToastConfig {
  title?: ReactNode;
  /** The key of a shared message that is shown instead of `title`. */
  sharedMessage?: string;
  iconSource?: ImageSourcePropType;
  iconColor?: ColorValue;
  /** A custom icon that replaces `iconSource`. */
  icon?: ReactNode;
  button?: ReactNode;
  /** Whether to show a close button instead of `button`. */
  showCloseButton?: boolean;
  fullWidth?: boolean;
  position?: 'top' | 'bottom';
  /** How long the toast is shown, in ms. Without a timeout, the toast stays until it is closed. */
  timeout?: number;
  style?: StyleProp<ViewStyle>;
}

export const {
  open: openToast,
  hide: hideToast,
  reducer: toasts,
} = createFeedbackSlice<ToastConfig>('toasts', 'openToast', 'hideToast');

export const selectToastConfig = (state: RootState): ToastConfig | undefined =>
  state.toasts.entity.config;
