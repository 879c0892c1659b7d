/*
 * Shows the user's chats, or whichever state applies instead: offline, loading, failed or empty.
 * The order of the checks in `ChatList` matters, because each one relies on the earlier ones
 * having been ruled out. Data comes from the store, and both pulling down and the retry button
 * reconnect and ask for the counters again. They differ in what is visible during the wait: a pull
 * keeps the current view, while a retry brings back the placeholder.
 */
import {FlashList} from '@shopify/flash-list';
import {use, useState} from 'react';
import {useIntl} from 'react-intl';
import {ScrollView, View} from 'react-native';
import {shallowEqual} from 'react-redux';
import {injectContext} from '#/chat/screens/MountProvider';
import {selectChannelsLoaded, selectHasChannelListTimedOut} from '#/chat/state/channels/selectors';
import {selectSidebarChannels} from '#/chat/state/channels/sidebarChannels';
import {forceRetry} from '#/chat/state/connectionState';
import {getCounters} from '#/chat/state/counters/thunks';
import {selectIsOnline} from '#/core/device/connectivity';
import {useAppDispatch, useAppSelector} from '#/core/store/hooks';
import {sharedMessages} from '#/l10n/sharedMessages';
import {PlaceholderRows} from '#/ui/async/PlaceholderRows';
import {ROW_INSET, useBottomPadding} from '#/ui/async/screenPadding';
import {CanRenderListsContext, IsInFrontContext} from '#/ui/async/tabContexts';
import EmptyState from '#/ui/states/EmptyState';
import OfflineScreen from '#/ui/states/OfflinePage';
import {useRefreshControl} from '#/ui/states/useRefreshControl';
import {ChannelLink} from './ChannelLink';

function ChatList() {
  const {formatMessage} = useIntl();
  const dispatch = useAppDispatch();
  const paddingBottom = useBottomPadding();
  // `map` creates a new array on every call. With `shallowEqual`, the list renders again only if
  // the ids or their order change, not for every new message.
  const channelIds = useAppSelector(
    state => selectSidebarChannels(state).map(({channelId}) => channelId),
    shallowEqual,
  );
  const isOnline = useAppSelector(selectIsOnline);
  // This is also true after a time-out. Otherwise, the placeholder would hide the error and its
  // retry button.
  const isLoaded = useAppSelector(selectChannelsLoaded);
  const hasTimedOut = useAppSelector(selectHasChannelListTimedOut);
  // Keeps the placeholder from replacing the view that the user is pulling, which would remove the
  // refresh control, too.
  const [isPulledToRefresh, setIsPulledToRefresh] = useState(false);
  const {refreshControl} = useRefreshControl({
    onRevalidate() {
      dispatch(forceRetry());
      dispatch(getCounters());
      setIsPulledToRefresh(true);
    },
    isRevalidatingData: !isLoaded,
  });

  // Resets the flag of an earlier pull, so that pressing the button visibly leads to the
  // placeholder.
  function retry() {
    dispatch(forceRetry());
    dispatch(getCounters());
    setIsPulledToRefresh(false);
  }

  const scrollsToTop = use(IsInFrontContext);
  // Comes after the other hooks, because their number must not change between renders.
  if (!use(CanRenderListsContext)) return null;
  // Chats that are already in the store remain readable offline, so this applies only to an empty
  // list.
  if (channelIds.length === 0 && !isOnline) return <OfflineScreen />;
  if (!isLoaded && !isPulledToRefresh) {
    return (
      <View testID="chatPlaceholder">
        <PlaceholderRows count={11} />
      </View>
    );
  }
  // Without loaded channels, this is reached only after a pull. The scroll view is needed even for
  // a short text, because it carries the refresh control, and `flexGrow` makes its content fill
  // the height.
  if (!isLoaded || channelIds.length === 0) {
    return (
      <ScrollView
        refreshControl={refreshControl}
        scrollsToTop={scrollsToTop}
        contentContainerStyle={{flexGrow: 1}}
      >
        {hasTimedOut ? (
          <EmptyState
            title={formatMessage(sharedMessages.somethingWentWrong)}
            primaryButton={{title: formatMessage(sharedMessages.retry), onPress: retry}}
          />
        ) : (
          <EmptyState
            title={formatMessage(sharedMessages.noChats)}
            description={formatMessage(sharedMessages.pullDownToRefresh)}
          />
        )}
      </ScrollView>
    );
  }
  return (
    <FlashList
      data={channelIds}
      keyExtractor={id => id}
      renderItem={({item}) => <ChannelLink channelId={item} />}
      // Otherwise, the list would keep the visible rows in place, and a chat that moves to the top
      // would be out of sight.
      maintainVisibleContentPosition={{disabled: true}}
      keyboardShouldPersistTaps="handled"
      scrollsToTop={scrollsToTop}
      contentContainerStyle={{paddingHorizontal: ROW_INSET, paddingBottom}}
    />
  );
}

/** The list of the user's chats: parties first, then the chats with the latest messages. */
export const Chats = injectContext<object>(ChatList);
