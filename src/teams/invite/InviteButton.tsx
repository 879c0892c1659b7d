import {useIntl} from 'react-intl';
import {sharedMessages} from '#/l10n/sharedMessages';
import {useInviteUser} from '#/teams/data/hooks';
import Button from '#/ui/buttons/Button';

/** Give it a key: a list lends its rows, and the request is this pair's. */
export function InviteButton({teamId, userId}: {teamId: string; userId: string}) {
  const {formatMessage} = useIntl();
  const {dispatchRequest, isLoading} = useInviteUser();
  return (
    <Button isLoading={isLoading} onPress={() => dispatchRequest({id: teamId, userId})}>
      {formatMessage(sharedMessages.invite)}
    </Button>
  );
}
