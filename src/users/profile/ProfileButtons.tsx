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

export function ProfileButtons({id, name, isLoading: isUnsure}: Props) {
  const {formatMessage} = useIntl();
  const dispatch = useAppDispatch();
  const {relationship, isAnswering, choice} = useRelationship(id, name);
  const {isSelf, isBlocked, status, hasAsked} = relationship;
  const [isResponding, , respond, stopResponding] = useToggle();
  const second = {color: 'alternative', isUnsure} as const;

  if (isSelf) return <EntityButtons />;
  if (isBlocked) {
    return (
      <EntityButtons>
        <EntityButton
          {...second}
          title={formatMessage(sharedMessages.unblock)}
          testID="unblock"
          onPress={choice('unblock').onPress}
        />
      </EntityButtons>
    );
  }
  return (
    <>
      <EntityButtons>
        {status === 'friends' ? (
          <EntityButton
            title={formatMessage(sharedMessages.messageFriend)}
            testID="messageFriend"
            isUnsure={isUnsure}
            onPress={() => dispatch(openMessagesScreen({channelId: id, push: true}))}
          />
        ) : (
          <FollowButton id={id} isUnsure={isUnsure} />
        )}
        {status !== 'friends' && hasAsked && (
          <EntityButton
            {...second}
            title={formatMessage(sharedMessages.respondFriendRequest)}
            testID="respondFriendRequest"
            disabled={isAnswering}
            onPress={respond}
          />
        )}
        {status === 'pending' && !hasAsked && (
          <EntityButton
            {...second}
            title={formatMessage(sharedMessages.friendRequestPending)}
            testID="friendRequestPending"
            disabled
          />
        )}
      </EntityButtons>
      <ChoiceSheet
        isVisible={isResponding && hasAsked}
        onClose={stopResponding}
        choices={[choice('accept_friendship'), choice('decline_friendship')]}
      />
    </>
  );
}
