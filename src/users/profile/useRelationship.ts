/*
 * Gathers the facts about another user from the store and builds a menu item for each possible
 * profile action. The hook doesn't decide which items to show: callers get the `relationship` and
 * look up single items with `getChoice`. Blocking and unblocking share one target and ask for
 * confirmation first, while the other items act as soon as they are pressed.
 */
import {useNavigation} from '@react-navigation/native';
import {useIntl} from 'react-intl';
import {selectCurrentUserId} from '#/auth/currentUser/account';
import {
  selectFriendshipStatus,
  selectIsPendingIncomingFriendRequest,
} from '#/auth/currentUser/friends';
import {skipIfMissing} from '#/core/requests/requestArgsHooks';
import {useAppDispatch, useAppSelector} from '#/core/store/hooks';
import {sharedMessages} from '#/l10n/sharedMessages';
import {openMessagesScreen} from '#/navigation/slice';
import {useAlerts} from '#/ui/feedback/useAlerts';
import {appIcons} from '#/ui/media/appIcons';
import {socialActionIcons} from '#/ui/media/systemIcons';
import type {Choice} from '#/ui/sheets/ChoiceSheet';
import {useBlockEntity, useUnblockEntity} from '#/users/data/blocks/hooks';
import {selectBlock} from '#/users/data/blocks/selectors';
import {BlockType} from '#/users/data/blocks/types';
import {removeFriendRequest} from '#/users/data/user/legacyRequests';
import {useAddFriend, useAnswerFriendRequests} from '#/users/friends/hooks';
import type {ProfileAction} from './relationship';

/** Returns the signed-in user's relationship with another user, and the profile's menu items. */
export function useRelationship(id: string, name = '') {
  const {formatMessage} = useIntl();
  const navigation = useNavigation();
  const dispatch = useAppDispatch();
  const {confirm} = useAlerts();
  const userId = useAppSelector(selectCurrentUserId);
  const status = useAppSelector(state => selectFriendshipStatus(state, {userId: id}));
  const hasIncomingRequest = useAppSelector(state =>
    Boolean(selectIsPendingIncomingFriendRequest(state, id)),
  );
  // `skipIfMissing` throws without a signed-in user, so call this only after a check of `userId`
  // or inside a function passed to `dispatchRequest`.
  const getBlockTarget = () => ({
    userId: skipIfMissing(userId),
    entityId: id,
    entityType: 'user' as const,
  });
  // The check of `userId` must come first, because an error thrown in a selector would break the
  // render. Without a user there is no block, so `isBlocked` becomes false.
  const block = useAppSelector(state =>
    userId ? selectBlock(state, getBlockTarget()) : undefined,
  );
  // The hook takes a list of users, here just the one whose profile is shown.
  const requestAnswers = useAnswerFriendRequests([id]);
  const addFriend = useAddFriend();
  const blockRequest = useBlockEntity();
  const unblockRequest = useUnblockEntity();

  const confirmAction = (message: string, confirmLabel: string) =>
    confirm(formatMessage(sharedMessages.confirmAction), message, confirmLabel);
  // The `Record` type makes the compiler demand an entry for each `ProfileAction`, so a new action
  // can't be left without a menu item. Entries are built on each render, even for actions that the
  // relationship doesn't offer.
  const actions: Record<ProfileAction, Omit<Choice, 'key'>> = {
    accept_friendship: {
      text: formatMessage(sharedMessages.accept),
      icon: appIcons.icon_check_alone,
      onPress: requestAnswers.accept,
    },
    decline_friendship: {
      text: formatMessage(sharedMessages.decline),
      icon: appIcons.icon_close,
      onPress: requestAnswers.reject,
    },
    add_friend: {
      text: formatMessage(sharedMessages.addFriend),
      icon: appIcons.icon_add_friend,
      onPress: () => addFriend(id),
    },
    invite_team: {
      text: formatMessage(sharedMessages.inviteToTeam),
      icon: appIcons.icon_add,
      onPress: () => navigation.navigate('InviteToTeam', {userId: id}),
    },
    remove_friend: {
      text: formatMessage(sharedMessages.removeFriend),
      icon: appIcons.icon_remove_friend,
      // Without a signed-in user, a press does nothing.
      onPress: () => userId && dispatch(removeFriendRequest({userId, friendId: id})),
    },
    message_friend: {
      text: formatMessage(sharedMessages.messageFriend),
      icon: appIcons.icon_chat,
      onPress: () => dispatch(openMessagesScreen({channelId: id})),
    },
    block: {
      text: formatMessage(sharedMessages.blockEntity, {name}),
      hasName: true,
      icon: socialActionIcons.block,
      async onPress() {
        if (
          await confirmAction(
            formatMessage(sharedMessages.confirmBlockEntity, {name}),
            formatMessage(sharedMessages.block),
          )
        ) {
          // The arguments are built in a function, so `getBlockTarget` runs only when the request
          // asks for them, not during the render.
          blockRequest.dispatchRequest(() => ({...getBlockTarget(), blockType: BlockType.Social}));
        }
      },
    },
    unblock: {
      text: formatMessage(sharedMessages.unblockEntity, {name}),
      hasName: true,
      icon: socialActionIcons.block,
      async onPress() {
        if (
          await confirmAction(
            formatMessage(sharedMessages.confirmUnblockEntity, {name}),
            formatMessage(sharedMessages.unblock),
          )
        ) {
          // Repeats the type of the existing block instead of assuming `BlockType.Social`, so that
          // a block of another type can be lifted too. If there is no block, `skipIfMissing`
          // throws before `.type` is read.
          unblockRequest.dispatchRequest(() => ({
            ...getBlockTarget(),
            blockType: skipIfMissing(block).type,
          }));
        }
      },
    },
    connected_accounts: {
      text: formatMessage(sharedMessages.connectedAccounts),
      icon: appIcons.icon_link,
      onPress: () => navigation.navigate('ConnectedAccounts', {id}),
    },
  };
  // While nobody is signed in, `userId` doesn't equal `id`, so the profile counts as someone
  // else's. `isAnswering` covers both answers, so that one flag can stand for accepting and
  // declining.
  return {
    relationship: {isSelf: id === userId, status, hasIncomingRequest, isBlocked: Boolean(block)},
    isAnswering: requestAnswers.isAccepting || requestAnswers.isRejecting,
    // The action doubles as the item's `key`, which the entries above leave out.
    getChoice: (key: ProfileAction): Choice => ({key, ...actions[key]}),
  };
}
