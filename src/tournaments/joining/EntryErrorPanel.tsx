import {useIntl} from 'react-intl';
import {sharedMessages} from '#/l10n/sharedMessages';
import Panel from '#/ui/surfaces/Panel';
import {JoinSection} from './layout';

/** Without it, a player who has joined would take a failed read for having lost their place. */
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
