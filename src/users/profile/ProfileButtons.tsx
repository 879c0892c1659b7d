/*
 * Chooses the buttons under a profile's header from the relationship between the signed-in user
 * and this player. The cases are checked in order: own profile, blocked player, then friendship
 * and friend requests. The actions for blocking and friendship come from `getChoice`, and
 * `FollowButton` handles following by itself.
 */
import {useIntl} from 'react-intl';
import {useAppDispatch} from '#/core/store/hooks';
import {sharedMessages} from '#/l10n/sharedMessages';
import {openMessagesScreen} from '#/navigation/slice';
import {EntityButton, EntityButtons} from '#/ui/entity/EntityButtons';
import {useToggle} from '#/ui/hooks/useToggle';
import {ChoiceSheet} from '#/ui/sheets/ChoiceSheet';
import {FollowButton} from './FollowButton';
import {useRelationship} from './useRelationship';

type Props = {id: string; name?: string; isLoading: boolean};

export function ProfileButtons({id, name, isLoading: isPlaceholder}: Props) {
  const {formatMessage} = useIntl();
  const dispatch = useAppDispatch();
  const {relationship, isAnswering, getChoice} = useRelationship(id, name);
  const {isSelf, isBlocked, status, hasIncomingRequest} = relationship;
  // This flag alone doesn't show the sheet. `isVisible` also requires an incoming request, so the
  // sheet disappears when the request is gone, even if nobody closed it.
  const [isAnswerSheetOpen, , openAnswerSheet, closeAnswerSheet] = useToggle();
  const secondaryProps = {color: 'alternative', isPlaceholder} as const;

  if (isSelf) return <EntityButtons />;
  // Comes before the friendship check, so a blocked friend gets only the button to unblock.
  if (isBlocked) {
    return (
      <EntityButtons>
        <EntityButton
          {...secondaryProps}
          title={formatMessage(sharedMessages.unblock)}
          testID="unblock"
          onPress={getChoice('unblock').onPress}
        />
      </EntityButtons>
    );
  }
  // Friends get only the message button. Everyone else gets the follow button, plus at most one
  // more: an incoming request wins over the `pending` status, so the disabled button appears only
  // if `status` is `pending` and there is nothing to answer.
  return (
    <>
      <EntityButtons>
        {status === 'friends' ? (
          <EntityButton
            title={formatMessage(sharedMessages.messageFriend)}
            testID="messageFriend"
            isPlaceholder={isPlaceholder}
            onPress={() => dispatch(openMessagesScreen({channelId: id, push: true}))}
          />
        ) : (
          <FollowButton id={id} isPlaceholder={isPlaceholder} />
        )}
        {status !== 'friends' && hasIncomingRequest && (
          <EntityButton
            {...secondaryProps}
            title={formatMessage(sharedMessages.respondFriendRequest)}
            testID="respondFriendRequest"
            disabled={isAnswering}
            onPress={openAnswerSheet}
          />
        )}
        {status === 'pending' && !hasIncomingRequest && (
          <EntityButton
            {...secondaryProps}
            title={formatMessage(sharedMessages.friendRequestPending)}
            testID="friendRequestPending"
            disabled
          />
        )}
      </EntityButtons>
      <ChoiceSheet
        isVisible={isAnswerSheetOpen && hasIncomingRequest}
        onClose={closeAnswerSheet}
        choices={[getChoice('accept_friendship'), getChoice('decline_friendship')]}
      />
    </>
  );
}
