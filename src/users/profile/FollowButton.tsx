/*
 * Shows whether the signed-in user follows this user, and toggles that on press. Until the follow
 * state is known, the button is a placeholder, or a retry button if the request failed.
 */
import {useIntl} from 'react-intl';
import {sharedMessages} from '#/l10n/sharedMessages';
import {refetch} from '#/ui/async/loadingState';
import {EntityButton} from '#/ui/entity/EntityButtons';
import {useFollowToggle} from '#/users/data/followship/hooks';

export function FollowButton({id, isPlaceholder}: {id: string; isPlaceholder: boolean}) {
  const {formatMessage} = useIntl();
  const {isFollowing, isLoading, toggle, followshipRequest} = useFollowToggle(id);
  // `false` is a known state too, so don't test for truthiness.
  const isKnown = isFollowing !== undefined;
  // After a failed refetch, a state that is already known keeps its toggle.
  if (!isKnown && followshipRequest.error) {
    return (
      <EntityButton
        title={formatMessage(sharedMessages.retry)}
        variant="outline"
        isPlaceholder={isPlaceholder}
        onPress={() => refetch(followshipRequest)}
      />
    );
  }
  return (
    <EntityButton
      title={formatMessage(isFollowing ? sharedMessages.following : sharedMessages.follow)}
      variant={isFollowing ? 'filled' : 'outline'}
      testID={isFollowing ? 'unfollow' : 'follow'}
      isPlaceholder={isPlaceholder || !isKnown}
      isLoading={isLoading}
      onPress={toggle}
    />
  );
}
