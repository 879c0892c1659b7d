import {useIsFocused} from '@react-navigation/native';
import {useEffect, useEffectEvent, useRef} from 'react';
import {useIntl} from 'react-intl';
import {selectCurrentUserId} from '#/auth/currentUser/account';
import {selectIsOnline} from '#/core/device/connectivity';
import {useAppState} from '#/core/device/useAppState';
import {useBackgroundRefetch} from '#/core/device/useBackgroundRefetch';
import {useNow} from '#/core/hooks/useNow';
import {usePrevious} from '#/core/hooks/usePrevious';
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

/** Lists the player's notifications and marks them as read. */
export function Notifications() {
  const {formatMessage} = useIntl();
  const profileId = makeSocialProfileId({id: useAppSelector(selectCurrentUserId)});
  const profile = useAppSelector(state => selectSocialProfile(state, {profileId}));
  const recipient = profile && {recipient_id: profile.id, recipient_type: profile.type};
  const {data, hasMoreResults, failureCount, hasFailed, isLoading, loadMore, revalidate} =
    useGetChronologicalActivities(recipient && {...recipient, limit: ACTIVITY_LIST_CHUNK_LIMIT});
  const unreadCount = useAppSelector(selectCurrentUserUnreadCount);
  const unreadInList = data?.filter(({status}) => status === 'unread').length ?? 0;
  const isFocused = useIsFocused();
  const isInForeground = useAppState() !== 'background';
  useMarkAsRead(recipient, isFocused && isInForeground ? unreadCount && unreadInList : 0);

  // Refetch once whenever the unread count changes, because there are new activities. Don't compare
  // the counts instead, because unread activities may also be on pages that aren't loaded. If the
  // first response already contains all of them, no refetch is needed. A list that was cached on an
  // earlier visit doesn't prove that.
  const unreadTracking = useRef({count: 0, shouldRefetch: false, hadList: Boolean(data?.length)});
  useEffect(() => {
    // New activities may arrive while the old ones are being marked as read. Forget the old count,
    // because the new one may be the same.
    if (unreadInList === 0) unreadTracking.current.count = 0;
  }, [unreadInList]);
  const isListLoaded = Boolean(data) && !isLoading;
  useEffect(() => {
    const {current} = unreadTracking;
    if (unreadCount > 0 && unreadCount !== current.count) current.shouldRefetch = true;
    current.count = unreadCount;
    if (!isListLoaded) return;
    if (!current.hadList && unreadCount === unreadInList) current.shouldRefetch = false;
    current.hadList = true;
    if (!current.shouldRefetch) return;
    current.shouldRefetch = false;
    void revalidate({force: true, isBackground: true});
  }, [unreadCount, unreadInList, isListLoaded, revalidate]);

  useBackgroundRefetch(revalidate, {failureCount});
  const isOnline = useAppSelector(selectIsOnline);
  const wasOnline = usePrevious(isOnline);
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
      loading={{isLoading, error: hasFailed, hasMoreResults, loadMore, revalidate}}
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
