/*
 * Renders a channel's message stream as a list, or a notice while the stream is empty. useMessages
 * supplies the stream and the state of its history, useIncrementalRows turns the stream into the
 * list's rows, and useChatScroll connects the list to the history and the scroll position. Failed
 * messages come from a separate selector and are placed below the stream. All rows share one
 * selectMessage callback and one action sheet, which is rendered outside the list.
 */
import {FlashList} from '@shopify/flash-list';
import {type ReactNode, use, useEffect, useEffectEvent, useRef} from 'react';
import {useIntl} from 'react-intl';
import {View} from 'react-native';
import {shallowEqual} from 'react-redux';
import {LocalMessage, Message} from '#/chat/screens/rows/Message';
import {type SelectMessage, useMessageActions} from '#/chat/screens/rows/useMessageActions';
import type {WithChannelId} from '#/chat/state/ids';
import {selectFailedMessages} from '#/chat/state/messages/selectors';
import {selectIsOnline} from '#/core/device/connectivity';
import {useAppSelector} from '#/core/store/hooks';
import {sharedMessages} from '#/l10n/sharedMessages';
import {selectNextRetry} from '#/navigation/connection/chatConnection';
import {IsInFrontContext} from '#/ui/async/tabContexts';
import {useEmojiKeyboard} from '#/ui/keyboard/EmojiKeyboardProvider';
import KeyboardDismissView from '#/ui/keyboard/KeyboardDismissView';
import styled from '#/ui/theme/styled';
import {sizing, space} from '#/ui/theme/tokens';
import {getItemKey, type MessageStreamItem} from './messageStream';
import {CenteredNotice, RetryBanner, Spinner, StreamNotice} from './notices';
import {INITIAL_SCROLL_POSITION} from './scrollPosition';
import {BeginningMessage, JoinChannelEvent, Onboarding, TimestampDivider} from './streamItems';
import {useChatScroll} from './useChatScroll';
import {useIncrementalRows} from './useIncrementalRows';
import {useMessages} from './useMessages';
import {useMisplacedTaps} from './useMisplacedTaps';

/** Has a fixed height, because the rows below would otherwise move when the content changes. */
const ListTop = styled.View`
  height: ${sizing(12)}px;
  justify-content: center;
`;

const ListBottom = styled.View`
  padding-bottom: ${space.s};
`;

/**
 * Defined outside the component, so the list gets the same object on every render.
 */
const START_AT_BOTTOM = {startRenderingFromBottom: true};

/**
 * Chooses the component for one item of the stream. Failed messages don't pass through here,
 * because the list's footer renders them.
 */
function renderStreamItem(item: MessageStreamItem, onSelect: SelectMessage): ReactNode {
  switch (item.type) {
    case 'BEGINNING':
      return <BeginningMessage />;
    case 'HUB_ONBOARDING':
      return <Onboarding />;
    case 'TIMESTAMP_DIVIDER':
      return <TimestampDivider timestamp={item.timestamp} />;
    case 'MEMBERS_JOINED':
      return <JoinChannelEvent event={item.payload} />;
    case 'MEMBER_SUBSCRIBED':
      return null;
    case 'MESSAGE': {
      const {payload, isFirstInGroup, overWriteTimeStamp} = item;
      return 'status' in payload ? (
        <LocalMessage message={payload} isFirstInGroup={isFirstInGroup} onSelect={onSelect} />
      ) : (
        <Message
          message={payload}
          isFirstInGroup={isFirstInGroup}
          overWriteTimeStamp={overWriteTimeStamp}
          onSelect={onSelect}
        />
      );
    }
  }
}

/** The list reuses the views of rows with the same type, which is fastest if they look alike. */
const getItemType = (item: MessageStreamItem) =>
  item.type === 'MESSAGE' && item.isFirstInGroup ? 'FIRST_IN_GROUP' : item.type;

/**
 * While the emoji keyboard is open, a tap on a row only closes the keyboard. The list itself does
 * this for the system's keyboard.
 */
function CloseEmojiOnTap({children}: {children: ReactNode}) {
  // The dismiss view comes after the children and fills the wrapper, so it lies on top of the row
  // and receives the tap instead of it.
  const {isOpen} = useEmojiKeyboard();
  return (
    <View>
      {children}
      {isOpen && <KeyboardDismissView style={{position: 'absolute', inset: 0}} />}
    </View>
  );
}

/**
 * Shows a channel's messages from the oldest to the newest. Messages that couldn't be sent follow
 * at the bottom.
 */
export function Messages({channelId}: WithChannelId) {
  const {formatMessage} = useIntl();
  // A ref, so that a change of position doesn't render the list again. It is created before
  // useMessages, which needs it, while useChatScroll in turn needs the history that useMessages
  // returns. The callbacks read it when they are called and so get the current position.
  const scrollPosition = useRef(INITIAL_SCROLL_POSITION);
  const {messageStream, isConnected, isLoading, hasFailed, isMissingNewest, ...history} =
    useMessages({
      channelId,
      isAtEnd: () => scrollPosition.current.isFollowingNewest,
    });
  const items = useIncrementalRows(messageStream);
  // Object.values creates a new array on each call. shallowEqual compares the messages in it, so
  // other changes in the store don't cause a render.
  const failedMessages = useAppSelector(
    state => Object.values(selectFailedMessages(state, {channelId}) ?? {}),
    shallowEqual,
  );
  // Don't report a missing connection during the first attempt to connect.
  const isOffline = useAppSelector(
    state => !isConnected && (!selectIsOnline(state) || selectNextRetry(state) > 0),
  );
  const {listRef, listProps, scrollToNewest} = useChatScroll({...history, scrollPosition});
  // Don't show the spinner while messages that are already on screen are loaded again.
  const isLoadingOlder = isConnected && isLoading && history.staleMessageCount === 0;

  // Taken from the stream itself rather than from the derived rows. It decides between the list
  // and the notice, and tells useMisplacedTaps which item is the newest.
  const lastItem = messageStream.at(-1);
  const {onTouchStart, isTapMisplaced} = useMisplacedTaps({
    newestId: lastItem?.id,
    isFollowingNewest: () => scrollPosition.current.isFollowingNewest,
  });
  const {selectMessage, actionSheet} = useMessageActions(isTapMisplaced);
  // Set only while the stream ends with a local message. A change from undefined to an id scrolls
  // to the newest message, and so does a change from one id to another. When the server's copy
  // takes the last place, the value becomes undefined and nothing scrolls.
  const sendingId =
    lastItem?.type === 'MESSAGE' && 'status' in lastItem.payload ? lastItem.id : undefined;
  // The effect event calls the latest scrollToNewest without making it a dependency. Otherwise, a
  // new function alone could scroll the list while the user reads older messages.
  const onSent = useEffectEvent(scrollToNewest);
  useEffect(() => {
    if (sendingId) onSent();
  }, [sendingId]);

  const retryBanner = isConnected && hasFailed && (
    <RetryBanner onRetry={history.retry} isLoading={isLoading} />
  );
  // If the newest messages are missing, the banner is shown above the list instead, and only the
  // spinner can appear here. Otherwise, the banner takes precedence over the spinner. Neither is
  // shown once the history is complete.
  const topContent = (!isMissingNewest && retryBanner) || (isLoadingOlder && <Spinner />);
  // Used by both branches below, so failed messages stay visible even if the stream is empty. Only
  // index 0 starts a group, so all of them form a single one.
  const failedRows = (
    <ListBottom>
      {failedMessages.map((message, index) => (
        <CloseEmojiOnTap key={message.id}>
          <LocalMessage message={message} isFirstInGroup={index === 0} onSelect={selectMessage} />
        </CloseEmojiOnTap>
      ))}
    </ListBottom>
  );

  // Touches on the rows bubble up to this view, so useMisplacedTaps learns of a touch before the
  // row's press calls selectMessage. With an empty stream, being offline takes precedence over the
  // retry banner, and the banner over the spinner. An empty channel with a complete history shows
  // none of them.
  return (
    <View style={{flex: 1}} testID="messages" onTouchStart={onTouchStart}>
      {lastItem && isMissingNewest && retryBanner}
      {lastItem ? (
        <FlashList
          ref={listRef}
          data={items}
          keyExtractor={getItemKey}
          getItemType={getItemType}
          renderItem={({item}) => (
            <CloseEmojiOnTap>{renderStreamItem(item, selectMessage)}</CloseEmojiOnTap>
          )}
          maintainVisibleContentPosition={START_AT_BOTTOM}
          scrollsToTop={use(IsInFrontContext)}
          ListHeaderComponent={<ListTop>{!history.isComplete && topContent}</ListTop>}
          ListFooterComponent={failedRows}
          {...listProps}
        />
      ) : (
        <>
          <CenteredNotice>
            {isOffline ? (
              <StreamNotice>{formatMessage(sharedMessages.cannotLoadMessage)}</StreamNotice>
            ) : (
              retryBanner || (!history.isComplete && <Spinner />)
            )}
          </CenteredNotice>
          {failedRows}
        </>
      )}
      {actionSheet}
    </View>
  );
}
