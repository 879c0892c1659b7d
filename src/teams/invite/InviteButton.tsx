import {useIntl} from 'react-intl';
import {sharedMessages} from '#/l10n/sharedMessages';
import {useInviteUser} from '#/teams/data/hooks';
import Button from '#/ui/buttons/Button';

/**
 * Must get a `key` that is unique for the team and the player. Otherwise, a row that the list
 * reuses for another player would still show the loading state of the previous player's invite.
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
