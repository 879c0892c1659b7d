/*
 * Keeps at most one modal configuration in the store: opening stores a frozen shallow copy that
 * replaces an earlier one, and hiding deletes it, after which the selector returns undefined.
 */
import type {ReactNode} from 'react';
import type {StyleProp, ViewStyle} from 'react-native';
import type {RootState} from '#/app/rootReducer';
import {createFeedbackSlice} from './createFeedbackSlice';

export interface ModalConfig {
  title?: ReactNode;
  content?: ReactNode;
  buttons?: ReactNode;
  showCloseButton?: boolean;
  onCloseButtonPress?: () => void;
  onBackdropPress?: () => void;
  style?: StyleProp<ViewStyle>;
}

export const {
  open: openModal,
  hide: hideModal,
  reducer: modals,
} = createFeedbackSlice<ModalConfig>('modals', 'openModal', 'hideModal');

export const selectModalConfig = (state: RootState): ModalConfig | undefined =>
  state.modals.entity.config;
