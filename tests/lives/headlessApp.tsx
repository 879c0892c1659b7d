// The app without visible components. Each start on a simulated phone runs this file and all
// modules that it imports again.
import {NavigationContext} from '@react-navigation/core';
import {Provider, useSelector} from 'react-redux';
import {create} from 'react-test-renderer';
import {CurrentUserSocket} from '#/app/CurrentUserSocket';
import {rootReducer} from '#/app/rootReducer';
import {startServices} from '#/app/startServices';
import {selectCurrentUserId} from '#/auth/currentUser/account';
import {selectFriendsIds} from '#/auth/currentUser/friends';
import {getOAuthClient} from '#/auth/oauthClient';
import {authWithPassword, logout} from '#/auth/tokens/actions';
import {useChannel} from '#/chat/screens/channel/useChannel';
import {useMarkAsRead, useMessages} from '#/chat/screens/stream/useMessages';
import {getJidNodeChannelType} from '#/chat/state/addressing/channelIds';
import {localMessageDeleteAction} from '#/chat/state/messages/actions';
import * as messages from '#/chat/state/messages/thunks';
import * as operations from '#/chat/state/operations/trackers';
import {useEnsureVCard} from '#/chat/state/vCards/hooks';
import {makeConfiguration, publishConfiguration} from '#/core/config/configuration';
import {useBackgroundRefetch} from '#/core/device/useBackgroundRefetch';
import {useGetFriendRequestsCount} from '#/users/data/friendRequests/hooks';
import {type Device, installDevice} from './device';
import {SETTINGS} from './settings';

/** Runs the hooks of an open chat, which load its messages and mark them as read. */
function OpenChat({channelId}: {channelId: string}) {
  useChannel({channelId, channelType: getJidNodeChannelType(channelId)});
  useMessages({channelId});
  useMarkAsRead(channelId, true);
  return null;
}

/** Loads the profile card of a player, as every list row with a player does. */
function PersonRow({userId}: {userId: string}) {
  useEnsureVCard(userId);
  return null;
}

/** Keeps the same data up to date as the friends tab. */
function Friends({userId}: {userId: string}) {
  const {revalidate} = useGetFriendRequestsCount({userId});
  useBackgroundRefetch(revalidate);
  const friendIds = useSelector(selectFriendsIds) ?? [];
  return [userId, ...friendIds].map(id => <PersonRow key={id} userId={id} />);
}

function Screens({openChat}: {openChat?: string}) {
  const userId = useSelector(selectCurrentUserId);
  if (!userId) return null;
  return (
    <>
      <CurrentUserSocket />
      <Friends userId={userId} />
      {openChat && <OpenChat key={openChat} channelId={openChat} />}
    </>
  );
}

const FOCUSED_NAVIGATION = {isFocused: () => true, addListener: () => () => undefined};

export function startApp(device: Device) {
  installDevice(device);
  publishConfiguration({...makeConfiguration(SETTINGS, false), __IS_NOT_NODE_TEST__: false});
  const {store} = startServices();
  let openChatId: string | undefined;
  const renderScreens = () => (
    <NavigationContext.Provider value={FOCUSED_NAVIGATION as never}>
      <Provider store={store}>
        <Screens openChat={openChatId} />
      </Provider>
    </NavigationContext.Provider>
  );
  const view = create(renderScreens(), {unstable_isConcurrent: true} as never);

  function openChat(channelId?: string): void {
    openChatId = channelId;
    view.update(renderScreens());
  }

  return {
    store,
    /** Functions that create the actions for players' steps. */
    commands: {...messages, ...operations, localMessageDeleteAction, logout},
    /** Returns the state of an app in which nobody has signed in yet. */
    getInitialState: () => rootReducer(undefined, {type: 'nothing'}),
    getUserId: () => selectCurrentUserId(store.getState()),
    signIn(username: string, password: string) {
      // Close the chat, because the login page replaces all other screens.
      openChat();
      store.dispatch(authWithPassword({...getOAuthClient(), username, password}));
    },
    getOpenChatId: () => openChatId,
    /** Opens a chat instead of the current chat. Without an id, the current chat just closes. */
    openChat,
  };
}

export type HeadlessApp = ReturnType<typeof startApp>;
