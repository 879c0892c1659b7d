import {FlashList} from '@shopify/flash-list';
import {useEffect, useEffectEvent, useRef} from 'react';
import {useIntl} from 'react-intl';
import {useSafeAreaInsets} from 'react-native-safe-area-context';
import {selectCurrentUserId} from '#/auth/currentUser/account';
import {selectIsOnline} from '#/core/device/connectivity';
import {useAppState} from '#/core/device/useAppState';
import {useNow} from '#/core/hooks/useNow';
import {usePrevious} from '#/core/hooks/usePrevious';
import {useAppSelector} from '#/core/store/hooks';
import {selectSocialProfile} from '#/feed/socialProfiles/selectors';
import {makeSocialProfileId} from '#/feed/socialProfiles/types';
import {SafeFormattedMessage} from '#/l10n/safeMessages';
import {sharedMessages} from '#/l10n/sharedMessages';
import ProgressIndicator from '#/ui/progress/ProgressIndicator';
import EmptyState from '#/ui/states/EmptyState';
import {useRefreshControl} from '#/ui/states/useRefreshControl';
import Heading from '#/ui/text/Heading';
import {sizing} from '#/ui/theme/tokens';
import {groupByDay} from './groupByDay';
import {ACTIVITY_LIST_CHUNK_LIMIT} from './legacyRequests';
import {NotificationsPlaceholder} from './NotificationsPlaceholder';
import {ActivityItem} from './rows/ActivityItem';
import {selectCurrentUserUnreadCount} from './selectors';
import {useGetChronologicalActivities} from './useGetChronologicalActivities';
import {useReadMarks} from './useReadMarks';

/** What has happened to the player. What is seen here counts as read. */
export function Notifications() {
  const {formatMessage} = useIntl();
  const {bottom} = useSafeAreaInsets();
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
  const isBehind = Boolean(data) && count > 0 && count !== unread;
  useEffect(() => {
    if (count === 0) followed.current = 0;
    if (!isBehind || isLoading || followed.current === count) return;
    followed.current = count;
    void revalidate({force: true});
  }, [count, isBehind, isLoading, revalidate]);

  const isActive = useAppState() === 'active';
  const isOnline = useAppSelector(selectIsOnline);
  const isThere = isActive && isOnline;
  const wasThere = usePrevious(isThere);
  const comeBack = useEffectEvent(() => {
    if (wasThere === false && !isLoading) void revalidate();
  });
  useEffect(() => {
    if (isThere) comeBack();
  }, [isThere]);

  const {refreshControl} = useRefreshControl({
    onRevalidate: revalidate,
    isRevalidatingData: isLoading,
  });
  const now = useNow();
  const sections = groupByDay(data ?? [], now);
  if (sections.length === 0) {
    if (isLoading) return <NotificationsPlaceholder />;
    if (!hasFailed) return <EmptyState title={formatMessage(sharedMessages.noNewNotifications)} />;
    return (
      <EmptyState
        title={formatMessage(sharedMessages.somethingWentWrong)}
        primaryButton={{title: formatMessage(sharedMessages.retry), onPress: () => revalidate()}}
      />
    );
  }
  return (
    <FlashList
      testID="feed"
      data={sections.flatMap(({day, data: ids}) => [
        {id: day, isDay: true},
        ...ids.map(id => ({id, isDay: false})),
      ])}
      keyExtractor={({id}) => id}
      getItemType={({isDay}) => (isDay ? 'day' : 'activity')}
      renderItem={({item: {id, isDay}}) =>
        isDay ? (
          <Heading size={6}>
            <SafeFormattedMessage id={id} />
          </Heading>
        ) : (
          <ActivityItem activityId={id} now={now} />
        )
      }
      ListFooterComponent={isLoading ? <ProgressIndicator /> : null}
      refreshControl={refreshControl}
      onEndReached={hasMoreResults ? loadMore : null}
      onEndReachedThreshold={0.1}
      contentContainerStyle={{
        paddingHorizontal: sizing(2),
        paddingTop: sizing(4),
        paddingBottom: bottom + sizing(4),
      }}
    />
  );
}
