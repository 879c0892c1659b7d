import {useIntl} from 'react-intl';
import {useAppSelector} from '#/core/store/hooks';
import {sharedMessages} from '#/l10n/sharedMessages';
import {EntityButton} from '#/ui/entity/EntityButtons';
import {useFollowRequest, useUnfollowRequest} from '#/users/data/followship/hooks';
import {selectIsFollowing} from '#/users/data/followship/selectors';

export function FollowButton({id, isUnsure}: {id: string; isUnsure: boolean}) {
  const {formatMessage} = useIntl();
  const isFollowing = useAppSelector(state => selectIsFollowing(state, {id}));
  const follow = useFollowRequest();
  const unfollow = useUnfollowRequest();
  return (
    <EntityButton
      title={formatMessage(isFollowing ? sharedMessages.following : sharedMessages.follow)}
      variant={isFollowing ? 'filled' : 'outline'}
      testID={isFollowing ? 'unfollow' : 'follow'}
      isUnsure={isUnsure}
      isLoading={follow.isLoading || unfollow.isLoading}
      onPress={() => (isFollowing ? unfollow : follow).dispatchRequest({userId: id})}
    />
  );
}
