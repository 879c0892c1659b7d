import {useIntl} from 'react-intl';
import {sharedMessages} from '#/l10n/sharedMessages';
import Panel from '#/ui/surfaces/Panel';
import {JoinSection} from './layout';

/**
 * Shown if the app couldn't load whether the user has joined. Without this panel, the page would
 * look as if the user had left the tournament.
 */
export function EntryErrorPanel({onRetry}: {onRetry: () => void}) {
  const {formatMessage} = useIntl();
  return (
    <JoinSection>
      <Panel
        compact
        variant="warning"
        title={formatMessage(sharedMessages.somethingWentWrong)}
        buttonVariant="filled"
        buttonTitle={formatMessage(sharedMessages.retry)}
        onActionPress={onRetry}
      />
    </JoinSection>
  );
}
