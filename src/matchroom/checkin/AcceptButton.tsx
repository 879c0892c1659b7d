import {useIntl} from 'react-intl';
import {sharedMessages} from '#/l10n/sharedMessages';
import {WideButton} from '#/ui/buttons/WideButton';
import {useShouldIgnorePresses} from './useShouldIgnorePresses';

interface Props {
  /** Whether the check-in has opened without a press of the player. */
  hasOpenedItself: boolean;
  isLoading: boolean;
  onPress: () => void;
}

/**
 * If the check-in has opened by itself, this button is disabled for a moment. Otherwise, a press on
 * the screen below, for example on "Leave queue", could accept the match.
 */
export function AcceptButton({hasOpenedItself, isLoading, onPress}: Props) {
  const {formatMessage} = useIntl();
  const isDisabled = useShouldIgnorePresses(hasOpenedItself);
  return (
    <WideButton disabled={isDisabled} isLoading={isLoading} onPress={onPress}>
      {formatMessage(sharedMessages.accept)}
    </WideButton>
  );
}
