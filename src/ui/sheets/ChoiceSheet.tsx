import {useIntl} from 'react-intl';
import {sharedMessages} from '#/l10n/sharedMessages';
import type {AssetImage} from '#/ui/media/assetImage';
import {Action} from './Action';
import ActionSheet from './ActionSheet';

export interface Choice {
  key: string;
  text: string;
  hasName?: boolean;
  icon?: AssetImage;
  onPress: () => void;
}

type Props = {
  isVisible: boolean;
  onClose: () => void;
  onModalHide?: () => void;
  title?: string;
  choices: readonly Choice[];
};

/** A sheet with a list of choices and a "Cancel" button. Pressing any of them closes the sheet. */
export function ChoiceSheet({choices, ...sheet}: Props) {
  const {formatMessage} = useIntl();
  return (
    <ActionSheet {...sheet}>
      {choices.map(({key, onPress, ...actionProps}) => (
        <Action
          key={key}
          {...actionProps}
          testID={key}
          onPress={() => {
            sheet.onClose();
            onPress();
          }}
        />
      ))}
      <Action
        variant="button"
        text={formatMessage(sharedMessages.cancel)}
        onPress={sheet.onClose}
      />
    </ActionSheet>
  );
}
