import {useIntl} from 'react-intl';
import {sharedMessages} from '#/l10n/sharedMessages';
import Panel from '#/ui/surfaces/Panel';
import {JoinSection} from './layout';

/** Shown if loading the user's entry fails, so that the page doesn't look as if they had left. */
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
