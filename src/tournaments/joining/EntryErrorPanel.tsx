import {useIntl} from 'react-intl';
import {sharedMessages} from '#/l10n/sharedMessages';
import Panel from '#/ui/surfaces/Panel';
import {JoinSection} from './layout';

/** Shown if the user's entry can't be loaded, because they would otherwise seem to have left. */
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
