import {Alert, type AlertButton} from 'react-native';

export interface NativeAlert {
  title: string;
  text: string;
  /** The label of the one button, which alone closes the alert. */
  button: string;
  onClose: () => void;
}

/** Shows a message in the phone's own form, above everything else. */
export function showNativeAlert({title, text, button, onClose}: NativeAlert): void {
  Alert.alert(title, text, [{text: button, onPress: onClose}], {cancelable: false});
}

export interface NativeConfirm {
  title: string;
  text: string;
  cancelLabel: string;
  confirmLabel: string;
  /** Else "no" only closes the question, as iPhones also do by a gesture or a key. */
  isAnswerRequired?: boolean;
}

/** Asks in the phone's own form. Only an answer closes it. */
export const showNativeConfirm = ({
  title,
  text,
  cancelLabel,
  confirmLabel,
  isAnswerRequired,
}: NativeConfirm): Promise<boolean> =>
  new Promise(resolve => {
    const buttons: AlertButton[] = [
      {
        text: cancelLabel,
        style: isAnswerRequired ? 'default' : 'cancel',
        onPress: () => resolve(false),
      },
      {text: confirmLabel, onPress: () => resolve(true)},
    ];
    Alert.alert(title, text, buttons, {cancelable: false});
  });
