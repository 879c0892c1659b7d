import {useIsFocused} from '@react-navigation/native';
import {useEffect, useEffectEvent, useRef} from 'react';
import {useIntl} from 'react-intl';
import {selectCurrentUserId} from '#/auth/currentUser/account';
import {selectIsOnline} from '#/core/device/connectivity';
import {useAppState} from '#/core/device/useAppState';
import {useBackgroundRefetch} from '#/core/device/useBackgroundRefetch';
import {useNow} from '#/core/hooks/useNow';
import {usePrevious} from '#/core/hooks/usePrevious';
import type {RequestOptions} from '#/core/requests/types';
import {useAppSelector} from '#/core/store/hooks';
import {selectSocialProfile} from '#/feed/data/socialProfiles/selectors';
import {makeSocialProfileId} from '#/feed/data/socialProfiles/types';
import {sharedMessages} from '#/l10n/sharedMessages';
import {AsyncSectionList} from '#/ui/async/AsyncSectionList';
import {groupByDay} from './groupByDay';
import {ACTIVITY_LIST_CHUNK_LIMIT} from './legacyRequests';
import {ActivityItem} from './rows/ActivityItem';
import {selectCurrentUserUnreadCount} from './selectors';
import {useGetChronologicalActivities} from './useGetChronologicalActivities';
import {useMarkAsRead} from './useMarkAsRead';

interface UnreadActivities {
  unreadCount: number;
  unreadCountInList: number;
  isListLoaded: boolean;
  hasCachedList: boolean;
  revalidate: (options: RequestOptions) => unknown;
}

/**
 * Refetches the list after each change of the unread count, because the player might have new
 * activities. Only refetches once, because unread activities that are still missing then can be on
 * older pages.
 */
function useRefetchOnUnreadCount({
  unreadCount,
  unreadCountInList,
  isListLoaded,
  hasCachedList,
  revalidate,
}: UnreadActivities): void {
  const lastUnreadCount = useRef(0);
  const hasNewActivities = useRef(false);
  const isFirstResponse = useRef(!hasCachedList);

  useEffect(() => {
    // If all activities in the list have been read, forget the previous unread count. Otherwise,
    // new activities that lead to the same count again wouldn't trigger a refetch.
    if (unreadCountInList === 0) lastUnreadCount.current = 0;
  }, [unreadCountInList]);

  useEffect(() => {
    if (unreadCount > 0 && unreadCount !== lastUnreadCount.current) hasNewActivities.current = true;
    lastUnreadCount.current = unreadCount;
    if (!isListLoaded) return;
    // If the first response contains as many unread activities as the player has, no refetch is
    // needed. Don't assume this for a list that was cached on an earlier visit, because the numbers
    // might match by chance.
    const isUpToDate = isFirstResponse.current && unreadCount === unreadCountInList;
    const shouldRefetch = hasNewActivities.current && !isUpToDate;
    isFirstResponse.current = false;
    hasNewActivities.current = false;
    if (shouldRefetch) void revalidate({force: true, isBackground: true});
  }, [unreadCount, unreadCountInList, isListLoaded, revalidate]);
}

/** Lists the player's notifications and marks them as read. */
export function Notifications() {
  const {formatMessage} = useIntl();
  const profileId = makeSocialProfileId({id: useAppSelector(selectCurrentUserId)});
  const profile = useAppSelector(state => selectSocialProfile(state, {profileId}));
  const recipient = profile && {recipient_id: profile.id, recipient_type: profile.type};
  const {data, hasMoreResults, failureCount, hasFailed, isLoading, loadMore, revalidate} =
    useGetChronologicalActivities(recipient && {...recipient, limit: ACTIVITY_LIST_CHUNK_LIMIT});
  const unreadCount = useAppSelector(selectCurrentUserUnreadCount);
  const unreadCountInList = data?.filter(({status}) => status === 'unread').length ?? 0;
  const isFocused = useIsFocused();
  const isInForeground = useAppState() !== 'background';
  const canMarkAsRead = isFocused && isInForeground && unreadCount > 0;
  useMarkAsRead(recipient, canMarkAsRead ? unreadCountInList : 0);

  useRefetchOnUnreadCount({
    unreadCount,
    unreadCountInList,
    isListLoaded: Boolean(data) && !isLoading,
    hasCachedList: Boolean(data?.length),
    revalidate,
  });
  useBackgroundRefetch(revalidate, {failureCount});
  const isOnline = useAppSelector(selectIsOnline);
  const wasOnline = usePrevious(isOnline);
  // Refetch as soon as the network is back, instead of waiting for the realtime connection.
  const refetchWhenOnline = useEffectEvent(() => {
    if (wasOnline === false && !isLoading) void revalidate({force: true, isBackground: true});
  });
  useEffect(() => {
    if (isOnline) refetchWhenOnline();
  }, [isOnline]);

  const now = useNow();
  return (
    <AsyncSectionList
      testID="feed"
      request={{isLoading, error: hasFailed, hasMoreResults, loadMore, revalidate}}
      sections={groupByDay(data ?? [], now).map(({day, data: ids}) => ({
        key: day,
        title: formatMessage(sharedMessages[day]),
        data: ids,
      }))}
      keyExtractor={id => id}
      renderItem={({item}) => <ActivityItem activityId={item} now={now} />}
      empty={{title: formatMessage(sharedMessages.noNewNotifications)}}
      onEndReachedThreshold={0.1}
    />
  );
}
