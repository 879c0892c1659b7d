/*
 * Builds the friends list from IDs in the store and opens a profile when a row is pressed. Without
 * friends, it shows an empty message and suggested people instead, or an offline page if there is
 * no connection. The entry above the list leads to the friend requests and has its own count
 * request, which is refreshed separately from the list.
 */
import {useNavigation} from '@react-navigation/native';
import {useIntl} from 'react-intl';
import {Text, View} from 'react-native';
import {selectCurrentUserId} from '#/auth/currentUser/account';
import {selectFriendsIds} from '#/auth/currentUser/friends';
import {FriendListItem} from '#/chat/screens/people/FriendListItem';
import {selectOfflineFriendsIds, selectOnlineFriendsIds} from '#/chat/state/presence/friends';
import {selectIsOnline} from '#/core/device/connectivity';
import {useBackgroundRefetch} from '#/core/device/useBackgroundRefetch';
import {skipIfMissing} from '#/core/requests/requestArgsHooks';
import {useAppSelector} from '#/core/store/hooks';
import {sharedMessages} from '#/l10n/sharedMessages';
import {capitalize} from '#/navigation/header/TranslatedHeaderTitle';
import {useRefetchOnFocus} from '#/navigation/useRefetchOnFocus';
import {AsyncSectionList} from '#/ui/async/AsyncSectionList';
import {ROW_INSET} from '#/ui/async/screenPadding';
import {Badge} from '#/ui/avatar/Badge';
import EmptyState from '#/ui/states/EmptyState';
import OfflineScreen from '#/ui/states/OfflinePage';
import ListContent from '#/ui/surfaces/ListContent';
import {RowArrow} from '#/ui/surfaces/RowArrow';
import {SecondaryText} from '#/ui/text/SecondaryText';
import {sizing} from '#/ui/theme/tokens';
import {useGetFriendRequestsCount} from '#/users/data/friendRequests/hooks';
import {useGetChunkedUserSummaries} from '#/users/data/summaries/hooks';
import {useFriendsRefresh, useSuggestedFriends} from './hooks';
import {getGuid, type Person} from './people';

function FriendRequestsSection() {
  const {formatMessage} = useIntl();
  const navigation = useNavigation();
  const userId = useAppSelector(selectCurrentUserId);
  const {data: count, revalidate} = useGetFriendRequestsCount(() => ({
    userId: skipIfMissing(userId),
  }));
  useBackgroundRefetch(revalidate);
  // No event reports that a sender has withdrawn a request.
  useRefetchOnFocus(revalidate);
  // Nothing is shown for a count of zero, nor while the count is still undefined. This return must
  // stay below the hooks, which have to run on every render.
  if (!count) return null;
  return (
    <ListContent
      style={{marginHorizontal: ROW_INSET, marginTop: ROW_INSET}}
      middleSlot={formatMessage(sharedMessages.friendRequests)}
      rightSlot={
        <View style={{flexDirection: 'row', alignItems: 'center', gap: sizing(2)}}>
          <Badge count={count} maxCount={9} />
          <RowArrow />
        </View>
      }
      onPress={() => navigation.navigate('FriendRequests')}
    />
  );
}

/** The Friends tab, which lists online friends first. */
export function FriendsScreen() {
  const {formatMessage, locale} = useIntl();
  const navigation = useNavigation();
  const friendsIds = useAppSelector(selectFriendsIds);
  const onlineIds = useAppSelector(selectOnlineFriendsIds);
  const offlineIds = useAppSelector(selectOfflineFriendsIds);
  const isOnline = useAppSelector(selectIsOnline);
  // Undefined IDs give false here, so suggestions are requested only once the friends are known
  // and there are none.
  const suggestedFriends = useSuggestedFriends(friendsIds?.length === 0);
  const friendsRequest = useFriendsRefresh();
  // Called only for its effect, as the result isn't used here.
  useGetChunkedUserSummaries(friendsIds);

  // False both for an empty list and for IDs that aren't known yet.
  const hasFriends = Boolean(friendsIds?.length);
  // Friends that are already in the store stay listed while the device is offline. Like any early
  // return, this one has to come after the hooks.
  if (!hasFriends && !isOnline) return <OfflineScreen />;

  // The default empty array lets a section be built before its IDs are known. Its title then shows
  // a count of 0.
  const createSection = (key: 'online' | 'offline' | 'suggestedFriends', data: Person[] = []) => ({
    key,
    data,
    title: (
      <Text>
        {capitalize(formatMessage(sharedMessages[key]), locale)}{' '}
        <SecondaryText>{data.length}</SecondaryText>
      </Text>
    ),
  });
  // Only the ID is set, so `FriendListItem` has to find the name and avatar itself, whereas
  // suggested friends can bring theirs along.
  const toPerson = (guid: string) => ({guid});
  return (
    <AsyncSectionList
      request={friendsRequest}
      placeholder={null}
      sections={
        hasFriends
          ? [
              createSection('online', onlineIds?.map(toPerson)),
              createSection('offline', offlineIds?.map(toPerson)),
            ]
          : [createSection('suggestedFriends', suggestedFriends)]
      }
      ListHeaderComponent={
        <>
          <FriendRequestsSection />
          {!hasFriends && <EmptyState title={formatMessage(sharedMessages.noFriendsYet)} />}
        </>
      }
      keyExtractor={getGuid}
      renderItem={({item, section}) => (
        <FriendListItem
          id={item.guid}
          avatar={item.avatar}
          passedNickName={item.nickname}
          showAvailability={section.key === 'online'}
          onPress={id => navigation.navigate('User', {id})}
          testID="friendItem"
        />
      )}
    />
  );
}
