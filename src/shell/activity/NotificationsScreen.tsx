import {useEffect, useEffectEvent, useRef} from 'react';
import {useIntl} from 'react-intl';
import {selectCurrentUserId} from '#/auth/currentUser/account';
import {selectIsOnline} from '#/core/device/connectivity';
import {useNow} from '#/core/hooks/useNow';
import {usePrevious} from '#/core/hooks/usePrevious';
import {useAppSelector} from '#/core/store/hooks';
import {selectSocialProfile} from '#/feed/data/socialProfiles/selectors';
import {makeSocialProfileId} from '#/feed/data/socialProfiles/types';
import {sharedMessages} from '#/l10n/sharedMessages';
import {useAfterGap} from '#/navigation/useAfterGap';
import {LoadedSections} from '#/ui/loaded/LoadedSections';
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
  const {data, hasMoreResults, hasFailed, isLoading, loadMore, revalidate} =
    useGetChronologicalActivities(recipient && {...recipient, limit: ACTIVITY_LIST_CHUNK_LIMIT});
  const count = useAppSelector(selectCurrentUserUnreadCount);
  const unread = data?.filter(({status}) => status === 'unread').length ?? 0;
  useReadMarks(recipient, count && unread);

  // A count that the list doesn't bear out speaks of something newer. Each is followed once: what
  // is unread may as well stand further down.
  const followed = useRef(0);
  useEffect(() => {
    // What has come while the rest was marked may be as much as before.
    if (unread === 0) followed.current = 0;
  }, [unread]);
  const isBehind = Boolean(data) && count > 0 && count !== unread;
  useEffect(() => {
    if (count === 0) followed.current = 0;
    if (!isBehind || isLoading || followed.current === count) return;
    followed.current = count;
    void revalidate({force: true});
  }, [count, isBehind, isLoading, revalidate]);

  useAfterGap(revalidate);
  const isOnline = useAppSelector(selectIsOnline);
  const wasOnline = usePrevious(isOnline);
  const comeBack = useEffectEvent(() => {
    if (wasOnline === false && !isLoading) void revalidate();
  });
  useEffect(() => {
    if (isOnline) comeBack();
  }, [isOnline]);

  const now = useNow();
  return (
    <LoadedSections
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
