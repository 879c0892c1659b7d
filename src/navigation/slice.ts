/*
 * Holds the navigation flags in the Redux store and defines the actions that ask for a screen. The
 * reducer handles only the two flag actions. The `Open…` types have no handler here, so opening a
 * screen is left to other listeners, such as the saga for chats.
 */
import type {RootState} from '#/app/rootReducer';
import {createPayloadedAction, createReducer} from '#/core/store/createReducer';

export const NavigationActionType = {
  OpenMessagesScreen: 'OPEN_MESSAGES_SCREEN',
  OpenHubsScreen: 'OPEN_HUBS_SCREEN',
  OpenChampionshipScreen: 'OPEN_CHAMPIONSHIP_SCREEN',
  SetIsCheckinModalVisible: 'SET_IS_CHECKIN_MODAL_VISIBLE',
  AppNavigatorLoaded: 'APP_NAVIGATOR_LOADED',
} as const;

interface NavigationState {
  /** Always false, because nothing dispatches `SetIsCheckinModalVisible`. */
  isCheckinModalVisible: boolean;
  /** Whether the app's screens are ready and the account is loaded. */
  appNavigatorLoaded: boolean;
}

export const navigation = createReducer<NavigationState>(
  {isCheckinModalVisible: false, appNavigatorLoaded: false},
  {
    [NavigationActionType.SetIsCheckinModalVisible](state, isVisible: boolean) {
      state.isCheckinModalVisible = isVisible;
    },
    // A missing payload counts as true, so clearing the flag takes an explicit false.
    [NavigationActionType.AppNavigatorLoaded](state, isLoaded = true) {
      state.appNavigatorLoaded = isLoaded;
    },
  },
);

/**
 * `openMessagesScreen` fills in omitted fields: `{channelId: 'c1'}` is sent with `push` false,
 * `channelType` "USER" and `secondaryId` null, while `origin` stays undefined.
 */
export interface MessagesTarget {
  channelId: string;
  channelType?: string;
  secondaryId?: string | null;
  push?: boolean;
  origin?: string;
}

/** Opens the screen of a chat. The action is handled by `navigationSaga`. */
export const openMessagesScreen = ({
  push = false,
  channelId,
  channelType = 'USER',
  secondaryId = null,
  origin,
}: MessagesTarget) => ({
  type: NavigationActionType.OpenMessagesScreen,
  payload: {push, channelId, channelType, secondaryId, origin},
});

export const appNavigatorLoaded = createPayloadedAction<boolean>(
  NavigationActionType.AppNavigatorLoaded,
);

/**
 * Requires the root reducer to mount this one under the key `navigation`.
 */
export const selectIsAppNavigatorLoaded = (state: RootState): boolean =>
  state.navigation.appNavigatorLoaded;

export const selectIsCheckinModalVisible = (state: RootState): boolean =>
  state.navigation.isCheckinModalVisible;
