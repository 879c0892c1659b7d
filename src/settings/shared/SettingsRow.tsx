import {useIntl} from 'react-intl';
import {sharedMessages} from '#/l10n/sharedMessages';
import ListContent from '#/ui/surfaces/ListContent';
import {RowArrow} from '#/ui/surfaces/RowArrow';
import TextBlock from '#/ui/text/TextBlock';

type Props = {title: string; value?: string; onPress: () => void};

/** A row with a setting's current value. A press opens the screen for changing this value. */
export function SettingsRow({title, value, onPress}: Props) {
  const {formatMessage} = useIntl();
  return (
    <ListContent
      middleSlot={
        <TextBlock
          title={title}
          subtitle={value || formatMessage(sharedMessages.notSet)}
          style={{maxWidth: '100%'}}
        />
      }
      rightSlot={<RowArrow />}
      onPress={onPress}
    />
  );
}
