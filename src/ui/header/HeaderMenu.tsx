import {useIntl} from 'react-intl';
import {sharedMessages} from '#/l10n/sharedMessages';
import {useToggle} from '#/ui/hooks/useToggle';
import {appIcons} from '#/ui/media/appIcons';
import {type Choice, ChoiceSheet} from '#/ui/sheets/ChoiceSheet';
import {type FadeStyle, FadingButton} from './FadingButton';

type Props = {choices: readonly Choice[]; title?: string; fading: FadeStyle; testID?: string};

/** The "more" button of an entity's header, and the choices that it opens. */
export function HeaderMenu({choices, title, ...button}: Props) {
  const {formatMessage} = useIntl();
  const [isOpen, , open, close] = useToggle();
  return (
    <>
      <FadingButton
        {...button}
        icon={appIcons.icon_more}
        label={formatMessage(sharedMessages.more)}
        onPress={open}
      />
      <ChoiceSheet {...{title, choices}} isVisible={isOpen} onClose={close} />
    </>
  );
}
