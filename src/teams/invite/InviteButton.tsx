import {useIntl} from 'react-intl';
import {sharedMessages} from '#/l10n/sharedMessages';
import {useInviteUser} from '#/teams/data/hooks';
import Button from '#/ui/buttons/Button';

/**
 * Give each button a `key` that is unique for the team and the player. The list reuses its rows, so
 * a button without such a key could show the loading state of another player's invite.
 */
export function InviteButton({teamId, userId}: {teamId: string; userId: string}) {
  const {formatMessage} = useIntl();
  const {dispatchRequest, isLoading} = useInviteUser();
  return (
    <Button isLoading={isLoading} onPress={() => dispatchRequest({id: teamId, userId})}>
      {formatMessage(sharedMessages.invite)}
    </Button>
  );
}
