import {useIntl} from 'react-intl';
import {sharedMessages} from '#/l10n/sharedMessages';
import {type FadeStyle, FadingButton} from '#/ui/header/FadingButton';
import {useToggle} from '#/ui/hooks/useToggle';
import {appIcons} from '#/ui/media/appIcons';
import {ChoiceSheet} from '#/ui/sheets/ChoiceSheet';
import {chooseProfileActions} from './relationship';
import {useRelationship} from './useRelationship';

type Props = {id: string; title?: string; fading: FadeStyle};

/** The "more" button of a profile's header. */
export function ProfileActionSheet({id, title, fading}: Props) {
  const {formatMessage} = useIntl();
  const {relationship, choice} = useRelationship(id, title);
  const [isOpen, , open, close] = useToggle();
  return (
    <>
      <FadingButton
        icon={appIcons.icon_more}
        label={formatMessage(sharedMessages.more)}
        fading={fading}
        onPress={open}
        testID="ProfileActionSheet"
      />
      <ChoiceSheet
        isVisible={isOpen}
        onClose={close}
        choices={chooseProfileActions(relationship).map(choice)}
      />
    </>
  );
}
