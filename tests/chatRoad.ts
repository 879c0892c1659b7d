/*
 * Turns a test phone into one that can chat without drawing the real screens. Actions go through
 * the phone's store as thunks, and the reading functions select from that store's state. Opening a
 * channel also mounts an invisible component that runs the chat's own hooks, so loading and
 * marking happen as effects of state changes. Callers wait with `until` conditions, because
 * results arrive in the store later.
 */
import type {RootState} from '#/app/rootReducer';
import {selectCurrentUserId} from '#/auth/currentUser/account';
import {getJidNodeChannelType} from '#/chat/state/addressing/channelIds';
import {xmlUnescape} from '#/chat/state/xmlTemplate';
import {selectIsConnected} from '#/navigation/connection/chatConnection';
import {addPhone, type Road, type Storage} from './road';

// What is drawn here has effects and no look, for which Node is enough.
Object.assign(globalThis, {IS_REACT_NATIVE_TEST_ENVIRONMENT: true});

/**
 * The modules load when this is called, not when the file is imported, so `addPhone` can be handed
 * the loader itself.
 */
const loadChat = () => ({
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

/**
 * An unknown channel gives an empty list, and an id without a stored message is dropped: ids 1 and
 * 2 with only 2 stored give one message.
 */
export const messagesIn = (state: RootState, channelId: string) =>
  (state.channelMessageIds[channelId] ?? []).flatMap(id => state.messages[id] ?? []);

export const textsIn = (state: RootState, channelId: string): string[] =>
  messagesIn(state, channelId).map(({body}) => xmlUnescape(body));

export const unsentIn = (state: RootState, channelId: string) =>
  Object.values(state.localMessages[channelId] ?? {});

/** Does on a phone what the chat's screens do. */
function chatOn(phone: Road & ReturnType<typeof loadChat>) {
  const {chat, react, reactRedux, renderer, screens, store, until} = phone;
  // Each phone has at most one mounted reader. `open` unmounts the previous one before it creates
  // the next.
  let screen: import('react-test-renderer').ReactTestRenderer | undefined;

  interface Reading {
    channelId: string;
    /** Who opened the channel: it closes when they sign out. */
    userId?: string;
    isMarking: boolean;
  }
  function Reader({channelId, isMarking}: Reading) {
    // As who has scrolled up: they have all brought back that they had, and have missed.
    const {heldCount, loadOlder} = screens.useMessages({channelId, isAtEnd: () => false});
    // Without a dependency list this runs after every render, so loading is requested again as
    // long as `heldCount` is above zero.
    react.useEffect(() => {
      if (heldCount > 0) loadOlder();
    });
    screens.useMarkAsRead(channelId, isMarking);
    return null;
  }
  // Compares the current user with the one captured at opening. When they differ, the reader
  // unmounts and its hooks stop, even if another player has signed in.
  const Screen = (reading: Reading) =>
    reactRedux.useSelector(selectCurrentUserId) === reading.userId
      ? react.createElement(Reader, reading)
      : null;

  return {
    ...phone,
    untilConnected: () => until(selectIsConnected),
    /** Resolves when the chat list is there. */
    untilStarted: () => until(state => selectIsConnected(state) && state.loaders.channelsLoaded),
    say: (channelId: string, body: string) => store.dispatch(chat.sendMessage({channelId, body})),
    texts: (channelId: string) => textsIn(store.getState(), channelId),
    unsent: (channelId: string) => unsentIn(store.getState(), channelId),

    /** The address of its present stream. */
    jid: () => store.dispatch((_dispatch, _getState, {chatConnection}) => chatConnection.jid),

    /** As when the system ends the app: what waited to be sent is gone. */
    end: () =>
      store.dispatch((_dispatch, _getState, {chatConnection}) => chatConnection.disconnect()),

    /** Whoever reads it there marks what they read. */
    async open(channelId: string, {isMarking = false} = {}) {
      const channelType = getJidNodeChannelType(channelId);
      store.dispatch(chat.showChannel({channel: {channelId, channelType}}));
      store.dispatch(chat.setActiveChannel(channelId));
      // A `USER` channel has no room to enter, so its condition holds at once. Other types wait
      // until the room is open, and only then is the reader mounted.
      await until(state => channelType === 'USER' || state.roomOpenings[channelId] === 'open');
      screen?.unmount();
      const userId = selectCurrentUserId(store.getState());
      const reading = react.createElement(Screen, {channelId, userId, isMarking});
      // Host refs are null because nothing native exists here. The concurrent root renders through
      // React's scheduler and no `act` surrounds it, so `open` can resolve before the reader's
      // effects have run.
      const options = {createNodeMock: () => null, unstable_isConcurrent: true};
      screen = renderer.create(
        react.createElement(reactRedux.Provider, {store} as never, reading),
        options,
      );
    },

    /** Scrolls up to the first message. */
    loadAll: (channelId: string) =>
      until(({historyRequests: {isComplete, isRequesting}}) => {
        // The condition itself does the loading: each check asks for up to 100 more messages. The
        // return value uses the state passed in, from before this dispatch, so a further check is
        // needed to see its effect.
        store.dispatch(chat.loadMoreMessages({channelId, howMany: 100}));
        return isComplete[channelId] && !isRequesting[channelId];
      }),
  };
}

export type ChatPhone = ReturnType<typeof chatOn>;

/**
 * For a phone that exists already: the chat modules are loaded here and merged over its members.
 */
export const chatOf = (road: Road): ChatPhone => chatOn({...road, ...loadChat()});

/**
 * For a further phone: `addPhone` gets the loader and supplies the modules as part of its result.
 */
export const addChatPhone = (road: Road, nickname: string, kept?: Storage): ChatPhone =>
  chatOn(addPhone(road, nickname, loadChat, kept));
