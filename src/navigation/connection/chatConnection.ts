import type {RootState} from '#/app/rootReducer';

/** The state of the chat's connection. "LIMBO" means that the connection might have been lost. */
export type ChatConnectionState =
  'CONNECTING' | 'CONNECTED' | 'DISCONNECTED' | 'RECONNECTED' | 'LIMBO';

export const CONNECTED_STATES: readonly ChatConnectionState[] = ['CONNECTED', 'RECONNECTED'];

export const selectCurrentState = (state: RootState) => state.socketConnection.currentState;
export const selectNextRetry = (state: RootState) => state.socketConnection.nextRetry ?? 0;
export const selectIsConnected = (state: RootState) =>
  CONNECTED_STATES.includes(selectCurrentState(state));
