import {DOMAIN} from '#sandbox/chat/stanzas';

/** A build of the app for the platform of an evening. Nothing listens there: no port is opened. */
export const SETTINGS = {
  __ZELVAN_ENV__: 'stage',
  __SENTRY_DSN__: 'a-project',
  ZELVAN_API_BASE_URL: 'http://platform',
  APP_ZELVAN_OPEN_API_BASE_URL: 'http://platform/open',
  APP_ZELVAN_EDGE_URL: 'ws://platform/v1/ws',
  __XMPP_DOMAIN__: DOMAIN,
  __XMPP_WS_HOST__: 'ws://platform/websocket',
  __XMPP_REST_HOST__: 'http://platform/chat',
};
