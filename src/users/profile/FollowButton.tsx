import {useIntl} from 'react-intl';
import {sharedMessages} from '#/l10n/sharedMessages';
import {EntityButton} from '#/ui/entity/EntityButtons';
import {useFollowToggle} from '#/users/data/followship/hooks';

export function FollowButton({id, isUnsure}: {id: string; isUnsure: boolean}) {
  const {formatMessage} = useIntl();
  const {isFollowing, isLoading, toggle} = useFollowToggle(id);
  return (
    <EntityButton
      title={formatMessage(isFollowing ? sharedMessages.following : sharedMessages.follow)}
      variant={isFollowing ? 'filled' : 'outline'}
      testID={isFollowing ? 'unfollow' : 'follow'}
      isUnsure={isUnsure}
      isLoading={isLoading}
      onPress={toggle}
    />
  );
}
