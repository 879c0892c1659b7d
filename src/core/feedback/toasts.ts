import type {ReactNode} from 'react';
import type {ColorValue, ImageSourcePropType, StyleProp, ViewStyle} from 'react-native';
import type {RootState} from '#/app/rootReducer';
import {createFeedbackSlice} from './createFeedbackSlice';

/** A short notice. Every field has a default. */
export interface ToastConfig {
  title?: ReactNode;
  /** The key of a shared message, shown instead of the title. */
  sharedMessage?: string;
  iconSource?: ImageSourcePropType;
  iconColor?: ColorValue;
  /** Shown instead of `iconSource`. */
  icon?: ReactNode;
  button?: ReactNode;
  /** Puts a close button in the place of `button`. */
  showCloseButton?: boolean;
  fullWidth?: boolean;
  position?: 'top' | 'bottom';
  /** In ms. Without one the toast stays until it is closed. */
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
