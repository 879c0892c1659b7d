import {useIntl} from 'react-intl';
import {sharedMessages} from '#/l10n/sharedMessages';
import {refetch} from '#/ui/async/loadingState';
import {EntityButton} from '#/ui/entity/EntityButtons';
import {useFollowToggle} from '#/users/data/followship/hooks';

export function FollowButton({id, isUnsure}: {id: string; isUnsure: boolean}) {
  const {formatMessage} = useIntl();
  const {isFollowing, isLoading, toggle, reading} = useFollowToggle(id);
  const isKnown = isFollowing !== undefined;
  if (!isKnown && reading.error) {
    return (
      <EntityButton
        title={formatMessage(sharedMessages.retry)}
        variant="outline"
        isUnsure={isUnsure}
        onPress={() => refetch(reading)}
      />
    );
  }
  return (
    <EntityButton
      title={formatMessage(isFollowing ? sharedMessages.following : sharedMessages.follow)}
      variant={isFollowing ? 'filled' : 'outline'}
      testID={isFollowing ? 'unfollow' : 'follow'}
      isUnsure={isUnsure || !isKnown}
      isLoading={isLoading}
      onPress={toggle}
    />
  );
}
