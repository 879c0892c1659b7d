import {useIntl} from 'react-intl';
import {sharedMessages} from '#/l10n/sharedMessages';
import {useInviteUser} from '#/teams/data/hooks';
import Button from '#/ui/buttons/Button';

type Props = {
  teamId: string;
  userId: string;
  /** Whether to ignore presses for now, without looking disabled. */
  shouldIgnorePresses?: boolean;
};

/**
 * Give each button a `key` that is unique for the team and the player. The list reuses its rows, so
 * a button without such a key could show the loading state of another player's invite.
 */
export function InviteButton({teamId, userId, shouldIgnorePresses}: Props) {
  const {formatMessage} = useIntl();
  const {dispatchRequest, isLoading} = useInviteUser();
  return (
    <Button
      isLoading={isLoading}
      onPress={() => {
        if (!shouldIgnorePresses) dispatchRequest({id: teamId, userId});
      }}
    >
      {formatMessage(sharedMessages.invite)}
    </Button>
  );
}
