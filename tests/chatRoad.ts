import type {RootState} from '#/app/rootReducer';
import {getJidNodeChannelType} from '#/chat/state/addressing/channelIds';
import {xmlUnescape} from '#/chat/state/stanzaText';
import {selectIsConnected} from '#/navigation/connection/chatConnection';
import {addPhone, type Road, type Storage} from './road';

const loadChat = () => ({
  chat: {
    ...(require('#/chat/state/channels/actions') as typeof import('#/chat/state/channels/actions')),
    ...(require('#/chat/state/channels/commands') as typeof import('#/chat/state/channels/commands')),
    ...(require('#/chat/state/counters/commands') as typeof import('#/chat/state/counters/commands')),
    ...(require('#/chat/state/history/commands') as typeof import('#/chat/state/history/commands')),
    ...(require('#/chat/state/messages/commands') as typeof import('#/chat/state/messages/commands')),
    ...(require('#/chat/state/operations/trackers') as typeof import('#/chat/state/operations/trackers')),
    ...(require('#/chat/state/typing/commands') as typeof import('#/chat/state/typing/commands')),
  },
});

export const messagesIn = (state: RootState, channelId: string) =>
  (state.channelMessageIds[channelId] ?? []).flatMap(id => state.messages[id] ?? []);

export const textsIn = (state: RootState, channelId: string): string[] =>
  messagesIn(state, channelId).map(({body}) => xmlUnescape(body));

export const unsentIn = (state: RootState, channelId: string) =>
  Object.values(state.localMessages[channelId] ?? {});

/** Does on a phone what the chat's screens do. */
function chatOn(phone: Road & ReturnType<typeof loadChat>) {
  const {chat, store, until} = phone;
  return {
    ...phone,
    untilConnected: () => until(selectIsConnected),
    /** Resolves when the chat list is there. */
    untilStarted: () => until(state => selectIsConnected(state) && state.loaders.channelsLoaded),
    say: (channelId: string, body: string) => store.dispatch(chat.sendMessage({channelId, body})),
    texts: (channelId: string) => textsIn(store.getState(), channelId),
    unsent: (channelId: string) => unsentIn(store.getState(), channelId),

    /** As when the system ends the app: what waited to be sent is gone. */
    end: () =>
      store.dispatch((_dispatch, _getState, {chatConnection}) => chatConnection.disconnect()),

    async open(channelId: string) {
      const channelType = getJidNodeChannelType(channelId);
      store.dispatch(chat.showChannel({channel: {channelId, channelType}}));
      store.dispatch(chat.setActiveChannel(channelId));
      store.dispatch(chat.loadMoreMessages({channelId}));
      await until(state => channelType === 'USER' || state.roomOpenings[channelId] === 'open');
    },

    /** Scrolls up to the first message. */
    loadAll: (channelId: string) =>
      until(({historyRequests: {isComplete, isRequesting}}) => {
        store.dispatch(chat.loadMoreMessages({channelId, howMany: 100}));
        return isComplete[channelId] && !isRequesting[channelId];
      }),
  };
}

export type ChatPhone = ReturnType<typeof chatOn>;

export const chatOf = (road: Road): ChatPhone => chatOn({...road, ...loadChat()});

export const addChatPhone = (road: Road, nickname: string, kept?: Storage): ChatPhone =>
  chatOn(addPhone(road, nickname, loadChat, kept));
