import {FlashList} from '@shopify/flash-list';
import {type ReactNode, use, useEffect, useEffectEvent, useRef} from 'react';
import {useIntl} from 'react-intl';
import {View} from 'react-native';
import {shallowEqual} from 'react-redux';
import {LocalMessage, Message} from '#/chat/screens/rows/Message';
import {type SelectMessage, useMessageActions} from '#/chat/screens/rows/MessageActions';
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
import {keyOfItem, type MessageStreamItem} from './messageStream';
import {CenteredNotice, FailureLine, Spinner, StreamNotice} from './notices';
import {AT_THE_END} from './readersPlace';
import {BeginningMessage, JoinChannelEvent, Onboarding, TimestampDivider} from './streamItems';
import {useChatScroll} from './useChatScroll';
import {useFewAtATime} from './useFewAtATime';
import {useMessages} from './useMessages';

/** Of one height whatever it shows, so that the rows below it stay where they are. */
const Top = styled.View`
  height: ${sizing(12)}px;
  justify-content: center;
`;

const Bottom = styled.View`
  padding-bottom: ${space.s};
`;

const FROM_THE_BOTTOM = {startRenderingFromBottom: true};

function drawItem(item: MessageStreamItem, onChoose: SelectMessage): ReactNode {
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
        <LocalMessage message={payload} isFirstInGroup={isFirstInGroup} onChoose={onChoose} />
      ) : (
        <Message
          message={payload}
          isFirstInGroup={isFirstInGroup}
          overWriteTimeStamp={overWriteTimeStamp}
          onChoose={onChoose}
        />
      );
    }
  }
}

/** Rows that look alike are recycled among each other. */
const kindOf = (item: MessageStreamItem) =>
  item.type === 'MESSAGE' && item.isFirstInGroup ? 'head' : item.type;

/** While the emoji are open, a tap only closes them. The list does so for the system's keyboard. */
function KeyboardFirst({children}: {children: ReactNode}) {
  const {isOpen} = useEmojiKeyboard();
  return (
    <View>
      {children}
      {isOpen && <KeyboardDismissView style={{position: 'absolute', inset: 0}} />}
    </View>
  );
}

/** The messages of a channel, the newest at the bottom; below them those that failed to go out. */
export function Messages({channelId}: WithChannelId) {
  const {formatMessage} = useIntl();
  const place = useRef(AT_THE_END);
  const {messageStream, isConnected, isLoading, hasFailed, lacksNewest, ...history} = useMessages({
    channelId,
    isAtEnd: () => place.current.isFollowing,
  });
  const items = useFewAtATime(messageStream);
  const failed = useAppSelector(
    state => Object.values(selectFailedMessages(state, {channelId}) ?? {}),
    shallowEqual,
  );
  // A connection that is being made for the first time isn't missing yet.
  const isOffline = useAppSelector(
    state => !isConnected && (!selectIsOnline(state) || selectNextRetry(state) > 0),
  );
  const {ref, listProps, showNewest} = useChatScroll({...history, place});
  // What is only loaded anew is on screen already.
  const isLoadingOlder = isConnected && isLoading && history.heldCount === 0;
  const {choose, sheet} = useMessageActions();

  const last = messageStream.at(-1);
  const sendingId = last?.type === 'MESSAGE' && 'status' in last.payload ? last.id : undefined;
  const onSent = useEffectEvent(showNewest);
  useEffect(() => {
    if (sendingId) onSent();
  }, [sendingId]);

  const failure = isConnected && hasFailed && (
    <FailureLine onRetry={history.retry} isLoading={isLoading} />
  );
  const beginning = (!lacksNewest && failure) || (isLoadingOlder && <Spinner />);
  const failedRows = (
    <Bottom>
      {failed.map((message, place) => (
        <KeyboardFirst key={message.id}>
          <LocalMessage message={message} isFirstInGroup={place === 0} onChoose={choose} />
        </KeyboardFirst>
      ))}
    </Bottom>
  );

  return (
    <View style={{flex: 1}} testID="messages">
      {last && lacksNewest && failure}
      {last ? (
        <FlashList
          ref={ref}
          data={items}
          keyExtractor={keyOfItem}
          getItemType={kindOf}
          renderItem={({item}) => <KeyboardFirst>{drawItem(item, choose)}</KeyboardFirst>}
          maintainVisibleContentPosition={FROM_THE_BOTTOM}
          scrollsToTop={use(IsInFrontContext)}
          ListHeaderComponent={<Top>{!history.isComplete && beginning}</Top>}
          ListFooterComponent={failedRows}
          {...listProps}
        />
      ) : (
        <>
          <CenteredNotice>
            {isOffline ? (
              <StreamNotice>{formatMessage(sharedMessages.cannotLoadMessage)}</StreamNotice>
            ) : (
              failure || (!history.isComplete && <Spinner />)
            )}
          </CenteredNotice>
          {failedRows}
        </>
      )}
      {sheet}
    </View>
  );
}
