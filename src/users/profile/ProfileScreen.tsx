import {useIntl} from 'react-intl';
import {useSharedValue} from 'react-native-reanimated';
import {selectCurrentUserCoverUrl, selectCurrentUserId} from '#/auth/currentUser/account';
import {selectIsFriend} from '#/auth/currentUser/friends';
import {useBackgroundRefetch} from '#/core/device/useBackgroundRefetch';
import {requireArg} from '#/core/requests/requestArgsHooks';
import {isNotFound} from '#/core/rest/errors';
import {useAppSelector} from '#/core/store/hooks';
import {sharedMessages} from '#/l10n/sharedMessages';
import type {ScreenProps} from '#/navigation/routes/params';
import {combineLoading, isFetching} from '#/ui/async/loadingState';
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

/** A player's page, opened by their id or, from a link, by their nickname. */
export function ProfileScreen({route: {params}}: ScreenProps<'User'>) {
  const {formatMessage} = useIntl();
  const userById = useGetUser(() => ({userId: requireArg(params.id)}));
  const userByNickname = useGetUserByNickname(() => ({nickname: requireArg(params.nickname)}));
  const id = params.id || userByNickname.data?.guid;
  const currentUserId = useAppSelector(selectCurrentUserId);
  const summaries = useGetUserSummaries(() => [requireArg(id)]);
  const blockStatus = useGetBlockStatusForEntity(() => ({
    userId: requireArg(currentUserId),
    entityId: requireArg(id),
    entityType: 'user',
  }));
  // Somebody may have been blocked on another phone, and no push tells.
  useBackgroundRefetch(blockStatus.revalidate);
  const friendsLoading = useFriendsRefresh();
  // Either record names them. One may fail to come, or not know them.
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
  // The store's and not the request's: a block made here is no answer to that request.
  const isBlocked = useAppSelector(state =>
    Boolean(blockTarget && selectIsEntityBlocked(state, blockTarget)),
  );
  // An answer holds while the next is on its way, and when that fails.
  const isBlockKnown = useAppSelector(state =>
    Boolean(blockTarget && selectGetBlockStatusForEntityRequest(state, blockTarget)?.result),
  );
  const isFriend = useAppSelector(state => Boolean(id && selectIsFriend(state, id)));
  const staticScroll = useSharedValue(0);

  const name = summary?.nickname;
  const loading = {
    ...combineLoading(userById, userByNickname, summaries, blockStatus, friendsLoading),
    // Without the block status nobody knows whether posts may be shown.
    error: blockStatus.error,
  };
  const isGone = !name && !summaries.isLoading && isNotFound(userById.error);
  // What stood between phone and service may have said so.
  useBackgroundRefetch(options => isGone && loading.revalidate(options));
  if (!id) {
    return (
      <ProfilePage
        loading={loading}
        postsReplacement={<UnknownProfile params={{id, nickname: params.nickname}} />}
      />
    );
  }
  if (isGone) {
    return (
      <EntityPage
        scrollAnimatedValue={staticScroll}
        // Who has befriended or blocked them can still end that.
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
      loading={loading}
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
          isFetching(friendsLoading) ||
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
