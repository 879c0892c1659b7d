import {useIntl} from 'react-intl';
import {useHasJustChanged} from '#/core/hooks/useHasJustChanged';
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

/**
 * Mounted only while the sheet is open, so that other options at the next opening don't count as a
 * change.
 */
function ChoiceList({choices, onClose}: Pick<Props, 'choices' | 'onClose'>) {
  const hasListJustChanged = useHasJustChanged(choices.map(({key}) => key).join());
  return choices.map(({key, onPress, ...actionProps}) => (
    <Action
      key={key}
      {...actionProps}
      testID={key}
      onPress={() => {
        if (hasListJustChanged) return;
        onClose();
        onPress();
      }}
    />
  ));
}

/** A sheet with a list of choices and a "Cancel" button. Pressing any of them closes the sheet. */
export function ChoiceSheet({choices, ...sheet}: Props) {
  const {formatMessage} = useIntl();
  return (
    <ActionSheet {...sheet}>
      <ChoiceList choices={choices} onClose={sheet.onClose} />
      <Action
        variant="button"
        text={formatMessage(sharedMessages.cancel)}
        onPress={sheet.onClose}
      />
    </ActionSheet>
  );
}
