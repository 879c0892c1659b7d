import {Alert, type AlertButton} from 'react-native';

export interface NativeAlert {
  title: string;
  text: string;
  /** The label of the only button. The alert can't be closed in another way. */
  button: string;
  onClose: () => void;
}

/** Shows a message in a dialog of the system, above everything else. */
export function showNativeAlert({title, text, button, onClose}: NativeAlert): void {
  Alert.alert(title, text, [{text: button, onPress: onClose}], {cancelable: false});
}

export interface NativeConfirm {
  title: string;
  text: string;
  cancelLabel: string;
  confirmLabel: string;
  /** Whether the text asks for a confirmation, so that browsers needn't explain their "OK" button. */
  isClearQuestion?: boolean;
  /** Whether the player must press a button. Otherwise iOS also accepts a gesture as "cancel". */
  isAnswerRequired?: boolean;
}

/** Asks a question in a dialog of the system. Resolves to true if the player confirms. */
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
