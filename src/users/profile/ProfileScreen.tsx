import {useIntl} from 'react-intl';
import {useSharedValue} from 'react-native-reanimated';
import {selectCurrentUserCoverUrl, selectCurrentUserId} from '#/auth/currentUser/account';
import {selectIsFriend} from '#/auth/currentUser/friends';
import {useBackgroundRefetch} from '#/core/device/useBackgroundRefetch';
import {skipIfMissing} from '#/core/requests/requestArgsHooks';
import {isNotFound} from '#/core/rest/errors';
import {useAppSelector} from '#/core/store/hooks';
import {sharedMessages} from '#/l10n/sharedMessages';
import type {ScreenProps} from '#/navigation/routes/params';
import {combineRequests, isFetching} from '#/ui/async/loadingState';
import {SectionHeading} from '#/ui/async/SectionHeading';
import {EntityPage} from '#/ui/entity/EntityPage';
import EmptyState from '#/ui/states/EmptyState';
import {useGetBlockStatusForEntity} from '#/users/data/blocks/hooks';
import {
  selectGetBlockStatusForEntityRequest,
  selectIsEntityBlocked,
} from '#/users/data/blocks/selectors';
import {useGetUserSummaries} from '#/users/data/summaries/hooks';
import {selectUserSummary} from '#/users/data/summaries/selectors';
import {useGetUser, useGetUserByNickname} from '#/users/data/user/hooks';
import {selectCoverImageUrl, selectIsCurrentUser, selectUser} from '#/users/data/user/selectors';
import {useFriendsRefresh} from '#/users/friends/hooks';
import {ProfileGames} from '#/users/games/ProfileGames';
import {ProfileActionSheet} from './ProfileActionSheet';
import {ProfileButtons} from './ProfileButtons';
import {ProfileNotice, ProfilePage, UnknownProfile} from './ProfilePage';

/** A player's profile. Links can open this screen with a nickname instead of an ID. */
export function ProfileScreen({route: {params}}: ScreenProps<'User'>) {
  const {formatMessage} = useIntl();
  const userById = useGetUser(() => ({userId: skipIfMissing(params.id)}));
  const userByNickname = useGetUserByNickname(() => ({nickname: skipIfMissing(params.nickname)}));
  const id = params.id || userByNickname.data?.guid;
  const currentUserId = useAppSelector(selectCurrentUserId);
  const summaries = useGetUserSummaries(() => [skipIfMissing(id)]);
  const blockStatus = useGetBlockStatusForEntity(() => ({
    userId: skipIfMissing(currentUserId),
    entityId: skipIfMissing(id),
    entityType: 'user',
  }));
  // The signed-in user might have blocked or unblocked this player on another device, and there is
  // no realtime event for that.
  useBackgroundRefetch(blockStatus.revalidate);
  const friendsRequest = useFriendsRefresh();
  // Use the summary if it has a nickname, otherwise the full record. Either request can fail.
  const summary = useAppSelector(state => {
    const userSummary = selectUserSummary(state, {userId: id});
    return userSummary?.nickname ? userSummary : (selectUser(state, {userId: id}) ?? userSummary);
  });
  const cover = useAppSelector(state =>
    selectIsCurrentUser(state, id)
      ? selectCurrentUserCoverUrl(state)
      : selectCoverImageUrl(state, {userId: id}),
  );
  const blockTarget =
    id && currentUserId
      ? ({userId: currentUserId, entityId: id, entityType: 'user'} as const)
      : undefined;
  // Read the block from the store, not from the request's data. If the request failed, its data
  // would lack even a block that was made on this device.
  const isBlocked = useAppSelector(state =>
    Boolean(blockTarget && selectIsEntityBlocked(state, blockTarget)),
  );
  // Check whether the request has a result, not whether its status is `Loaded`. Otherwise, the
  // posts would disappear during a refetch and after a failed refetch.
  const isBlockKnown = useAppSelector(state =>
    Boolean(blockTarget && selectGetBlockStatusForEntityRequest(state, blockTarget)?.result),
  );
  const isFriend = useAppSelector(state => Boolean(id && selectIsFriend(state, id)));
  const staticScroll = useSharedValue(0);

  const name = summary?.nickname;
  const request = {
    ...combineRequests(userById, userByNickname, summaries, blockStatus, friendsRequest),
    // Show an error only if the block status couldn't be loaded, because the posts must then stay
    // hidden.
    error: blockStatus.error,
  };
  const isGone = !name && !summaries.isLoading && isNotFound(userById.error);
  // The 404 might have come from a proxy instead of the API, so check again.
  useBackgroundRefetch(options => isGone && request.revalidate(options));
  if (!id) {
    return (
      <ProfilePage
        request={request}
        postsReplacement={<UnknownProfile params={{id, nickname: params.nickname}} />}
      />
    );
  }
  if (isGone) {
    return (
      <EntityPage
        scrollAnimatedValue={staticScroll}
        // Users must still be able to remove a deleted friend or unblock a deleted user.
        rightSlot={fadeStyle =>
          (isFriend || isBlocked) && <ProfileActionSheet id={id} fadeStyle={fadeStyle} />
        }
      >
        <EmptyState
          title={formatMessage(sharedMessages.noLongerAvailable)}
          style={{flex: 1, justifyContent: 'center'}}
        />
      </EntityPage>
    );
  }
  return (
    <ProfilePage
      id={id}
      name={name}
      cover={cover}
      request={request}
      canShowPosts={isBlockKnown}
      avatar={summary?.avatar}
      verified={summary?.verified}
      rightSlot={fadeStyle => <ProfileActionSheet id={id} title={name} fadeStyle={fadeStyle} />}
      postsReplacement={
        isBlocked ? (
          <ProfileNotice>
            {formatMessage(sharedMessages.youBlockedEntity, {name: name ?? ''})}
          </ProfileNotice>
        ) : undefined
      }
    >
      <ProfileButtons
        id={id}
        name={name}
        isLoading={
          isFetching(friendsRequest) ||
          userById.isRevalidating ||
          userByNickname.isRevalidating ||
          blockStatus.isLoading
        }
      />
      {!isBlocked && (
        <>
          <ProfileGames id={id} userRequest={params.id ? userById : userByNickname} />
          <SectionHeading>{formatMessage(sharedMessages.posts)}</SectionHeading>
        </>
      )}
    </ProfilePage>
  );
}
