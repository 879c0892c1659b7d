/*
 * Gathers the fixed names, prefixes and limits of the chat in one object. `as const` keeps the
 * literal type of the entries, so other modules can derive union types from them, as `initChat`
 * does for the host application. The address suffixes are getters instead of plain values, because
 * their domains come from lookups made at the time of reading.
 */
import {getChatDomain, getRoomDomain} from '#/chat/state/addressing/jids';
import {getSetting} from '#/core/config/settings';

/** Constants for apps that embed this chat. */
export const chatConstants = {
  CHAT_TYPES: {FRIEND: 'FRIEND', TEAM: 'TEAM', MATCH: 'MATCH', TOURNAMENT: 'TOURNAMENT'},
  CONVERSATION_HISTORY_TYPES: ['FRIEND', 'TEAM'],
  HUB: {PERMISSION_TARGET: 'updateHubPermission'},
  CHAT_THEMES: {MESSAGES: 'messages', FLYOUT: 'flyout', MATCHROOM: 'matchroom'},
  MESSAGE_TYPES: {CHAT: 'chat', GROUP: 'groupchat'},
  PRESENCE_TYPES: {UNAVAILABLE: 'unavailable', ERROR: 'error'},
  SHOW_TYPES: {
    BUSY: {label: 'BUSY', value: 'dnd'},
    AVAILABLE: {label: 'AVAILABLE', value: 'chat'},
  },
  IQ_TYPES: {GET: 'get', SET: 'set', RESULT: 'result'},
  ROOM_PREFIX: {TEAM: 'team-', MATCH: 'match-', TOURNAMENT: 'tournament-'},
  NS: {ROSTER_PRESENCE: 'jabber:iq:last'},
  ADDRESS_SUFFIX: {
    // Looked up again on each read. A plain property would keep the domain that applied when this
    // module was loaded.
    get USER() {
      return `@${getChatDomain()}`;
    },
    get ROOM() {
      return `@${getRoomDomain()}`;
    },
    // Takes its domain straight from the settings, without an addressing helper.
    get VOTING() {
      return `@${getSetting('__XMPP_VOTING_DOMAIN__')}`;
    },
  },
  CHAT_ID_PREFIX: 'CHAT_',
  CHAT_SERVICE_IS_READY: 'CHAT_SERVICE_IS_READY',
  MESSAGE_RECEIVED_PREFIX: 'CHAT_',
  CHAT_WINDOW_CLOSED_PREFIX: 'CHAT_CLOSED_',
  CHAT_WINDOW_OPENED_PREFIX: 'CHAT_OPENED_',
  REQUEST_HISTORY_PREFIX: 'REQUEST_HISTORY_',
  XMPP_STANZAS: {MESSAGE: 'message', IQ: 'iq', PRESENCE: 'presence'},
  XMPP_RESOURCE: '/ZELVANWEB',
  INIT_TIMEOUT: '5000',
  INITIAL_LOAD_FRIEND: 20,
  INITIAL_MAX_FRIENDS: 30,
  INITIAL_FRIENDS_ATTEMPTS: 3,
  INITIAL_FRIENDS_INTERVAL: 1000,
  CHUNK_SIZE: 20,
  HOST_APPLICATION: {
    WEB: 'new-frontend',
    ELECTRON: 'electron-client',
    INGAME: 'ingame',
    MOBILE: 'mobile',
  },
} as const;
