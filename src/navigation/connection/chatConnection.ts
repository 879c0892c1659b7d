/** How the connection of the chat is. "LIMBO": nobody knows whether it still lives. */
export type ChatConnectionState =
  'CONNECTING' | 'CONNECTED' | 'DISCONNECTED' | 'RECONNECTED' | 'LIMBO';

interface ChatConnection {
  currentState: ChatConnectionState;
  /** When it tries to connect again, in epoch milliseconds. */
  nextRetry: number | null;
}

export const CONNECTED_STATES: readonly (ChatConnectionState | undefined)[] = [
  'CONNECTED',
  'RECONNECTED',
];

/** The slice is the chat's. An app without a chat has none, and no such connection. */
const selectConnection = (state: object) =>
  (state as {socketConnection?: ChatConnection}).socketConnection;

export const selectCurrentState = (state: object) => selectConnection(state)?.currentState;
export const selectNextRetry = (state: object) => selectConnection(state)?.nextRetry ?? 0;
export const selectIsConnected = (state: object) =>
  CONNECTED_STATES.includes(selectCurrentState(state));
