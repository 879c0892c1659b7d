import {useEffect, useEffectEvent} from 'react';
import {type ModalProps, Modal as ReactNativeModal} from 'react-native';
import {backButton} from './backButton';

/**
 * Calls `onRequestClose` when Back or Escape is pressed. React Native's `Modal` only knows Escape in
 * browsers, and would also close when Escape has just closed something else.
 */
export function Modal({onRequestClose, visible = true, ...props}: ModalProps) {
  const requestClose = useEffectEvent(() => onRequestClose?.({} as never));
  useEffect(() => (visible ? backButton.onPress(() => requestClose()) : undefined), [visible]);
  return <ReactNativeModal visible={visible} {...props} />;
}
