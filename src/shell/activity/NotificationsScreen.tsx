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
import {useReadMarks} from './useReadMarks';

/** What has happened to the player. What is seen here counts as read. */
export function Notifications() {
  const {formatMessage} = useIntl();
  const profileId = makeSocialProfileId({id: useAppSelector(selectCurrentUserId)});
  const profile = useAppSelector(state => selectSocialProfile(state, {profileId}));
  const recipient = profile && {recipient_id: profile.id, recipient_type: profile.type};
  const {data, hasMoreResults, failureCount, hasFailed, isLoading, loadMore, revalidate} =
    useGetChronologicalActivities(recipient && {...recipient, limit: ACTIVITY_LIST_CHUNK_LIMIT});
  const count = useAppSelector(selectCurrentUserUnreadCount);
  const unread = data?.filter(({status}) => status === 'unread').length ?? 0;
  const isFocused = useIsFocused();
  const isInForeground = useAppState() !== 'background';
  useReadMarks(recipient, isFocused && isInForeground ? count && unread : 0);

  // Each new count speaks of something newer, but for the one that the first answer bears out: a list
  // of an earlier visit can't. It is followed once: what is unread may as well stand further down.
  const told = useRef({count: 0, isNews: false, hasList: Boolean(data?.length)});
  useEffect(() => {
    // What has come while the rest was marked may be as much as before.
    if (unread === 0) told.current.count = 0;
  }, [unread]);
  const hasList = Boolean(data) && !isLoading;
  useEffect(() => {
    const {current} = told;
    if (count > 0 && count !== current.count) current.isNews = true;
    current.count = count;
    if (!hasList) return;
    if (!current.hasList && count === unread) current.isNews = false;
    current.hasList = true;
    if (!current.isNews) return;
    current.isNews = false;
    void revalidate({force: true, isBackground: true});
  }, [count, unread, hasList, revalidate]);

  useBackgroundRefetch(revalidate, {failureCount});
  const isOnline = useAppSelector(selectIsOnline);
  const wasOnline = usePrevious(isOnline);
  const comeBack = useEffectEvent(() => {
    if (wasOnline === false && !isLoading) void revalidate({force: true, isBackground: true});
  });
  useEffect(() => {
    if (isOnline) comeBack();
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
