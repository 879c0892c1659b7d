import type {RootState} from '#/app/rootReducer';
import {selectCurrentUserId} from '#/auth/currentUser/account';
import {getJidNodeChannelType} from '#/chat/state/addressing/channelIds';
import {xmlUnescape} from '#/chat/state/xmlTemplate';
import {selectIsConnected} from '#/navigation/connection/chatConnection';
import {addPhone, type MemoryStorage, type TestApp} from './testApp';

// Suppresses React's deprecation warning for the test renderer. The components here only run
// effects, so they need no better renderer.
Object.assign(globalThis, {IS_REACT_NATIVE_TEST_ENVIRONMENT: true});

const loadChatModules = () => ({
  react: require('react') as typeof import('react'),
  reactRedux: require('react-redux') as typeof import('react-redux'),
  renderer: require('react-test-renderer') as typeof import('react-test-renderer'),
  screens:
    require('#/chat/screens/stream/useMessages') as typeof import('#/chat/screens/stream/useMessages'),
  chat: {
    ...(require('#/chat/state/channels/actions') as typeof import('#/chat/state/channels/actions')),
    ...(require('#/chat/state/channels/thunks') as typeof import('#/chat/state/channels/thunks')),
    ...(require('#/chat/state/counters/thunks') as typeof import('#/chat/state/counters/thunks')),
    ...(require('#/chat/state/history/thunks') as typeof import('#/chat/state/history/thunks')),
    ...(require('#/chat/state/messages/thunks') as typeof import('#/chat/state/messages/thunks')),
    ...(require('#/chat/state/operations/trackers') as typeof import('#/chat/state/operations/trackers')),
    ...(require('#/chat/state/typing/thunks') as typeof import('#/chat/state/typing/thunks')),
  },
});

export const getMessages = (state: RootState, channelId: string) =>
  (state.channelMessageIds[channelId] ?? []).flatMap(id => state.messages[id] ?? []);

export const getMessageTexts = (state: RootState, channelId: string): string[] =>
  getMessages(state, channelId).map(({body}) => xmlUnescape(body));

export const getUnsentMessages = (state: RootState, channelId: string) =>
  Object.values(state.localMessages[channelId] ?? {});

/** Adds functions to a phone that do the same as the chat's screens. */
function createChatPhone(phone: TestApp & ReturnType<typeof loadChatModules>) {
  const {chat, react, reactRedux, renderer, screens, store, waitForState} = phone;
  let screen: import('react-test-renderer').ReactTestRenderer | undefined;

  interface ReaderProps {
    channelId: string;
    /** The player who opened the channel. The channel closes when this player signs out. */
    userId?: string;
    isMarkingAsRead: boolean;
  }
  function Reader({channelId, isMarkingAsRead}: ReaderProps) {
    // Behave like a reader who has scrolled up. Otherwise `useMessages` would discard old messages
    // after a long disconnection instead of loading the messages in between.
    const {staleMessageCount, loadOlder} = screens.useMessages({channelId, isAtEnd: () => false});
    react.useEffect(() => {
      if (staleMessageCount > 0) loadOlder();
    });
    screens.useMarkAsRead(channelId, isMarkingAsRead);
    return null;
  }
  const Screen = (readerProps: ReaderProps) =>
    reactRedux.useSelector(selectCurrentUserId) === readerProps.userId
      ? react.createElement(Reader, readerProps)
      : null;

  return {
    ...phone,
    waitForConnection: () => waitForState(selectIsConnected),
    /** Resolves when the phone is connected and has loaded the chat list. */
    waitForChatList: () =>
      waitForState(state => selectIsConnected(state) && state.loaders.channelsLoaded),
    sendMessage: (channelId: string, body: string) =>
      store.dispatch(chat.sendMessage({channelId, body})),
    getTexts: (channelId: string) => getMessageTexts(store.getState(), channelId),
    getUnsent: (channelId: string) => getUnsentMessages(store.getState(), channelId),

    /** Returns the address (JID) of the phone's current chat connection. */
    getJid: () => store.dispatch((_dispatch, _getState, {chatConnection}) => chatConnection.jid),

    /** Disconnects from the chat. Unsent messages are lost, as if the system had ended the app. */
    disconnect: () =>
      store.dispatch((_dispatch, _getState, {chatConnection}) => chatConnection.disconnect()),

    /** Opens a channel. With `isMarking`, the phone marks the channel's messages as read. */
    async openChannel(channelId: string, {isMarking: isMarkingAsRead = false} = {}) {
      const channelType = getJidNodeChannelType(channelId);
      store.dispatch(chat.showChannel({channel: {channelId, channelType}}));
      store.dispatch(chat.setActiveChannel(channelId));
      await waitForState(
        state => channelType === 'USER' || state.roomOpenings[channelId] === 'open',
      );
      screen?.unmount();
      const userId = selectCurrentUserId(store.getState());
      const readerProps = react.createElement(Screen, {channelId, userId, isMarkingAsRead});
      const options = {createNodeMock: () => null, unstable_isConcurrent: true};
      screen = renderer.create(
        react.createElement(reactRedux.Provider, {store} as never, readerProps),
        options,
      );
    },

    /** Loads older messages until the channel's history is complete. */
    loadAllMessages: (channelId: string) =>
      waitForState(({historyRequests: {isComplete, isRequesting}}) => {
        store.dispatch(chat.loadMoreMessages({channelId, howMany: 100}));
        return isComplete[channelId] && !isRequesting[channelId];
      }),
  };
}

export type ChatPhone = ReturnType<typeof createChatPhone>;

export const toChatPhone = (app: TestApp): ChatPhone =>
  createChatPhone({...app, ...loadChatModules()});

export const addChatPhone = (app: TestApp, nickname: string, storage?: MemoryStorage): ChatPhone =>
  createChatPhone(addPhone(app, nickname, loadChatModules, storage));
