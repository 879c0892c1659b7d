// The app without its looks. Each start on a phone runs this file and all that it imports anew.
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

/** An open chat, as far as it changes anything. */
function OpenChat({channelId}: {channelId: string}) {
  useChannel({channelId, channelType: getJidNodeChannelType(channelId)});
  useMessages({channelId});
  useMarkAsRead(channelId, true);
  return null;
}

/** Each row of a person asks for their card. */
function PersonRow({userId}: {userId: string}) {
  useEnsureVCard(userId);
  return null;
}

/** What the tab of the friends keeps up to date. */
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
    /** What players' steps dispatch. */
    commands: {...messages, ...operations, localMessageDeleteAction, logout},
    /** What a phone holds that nobody has signed in on. */
    getInitialState: () => rootReducer(undefined, {type: 'nothing'}),
    getUserId: () => selectCurrentUserId(store.getState()),
    signIn(username: string, password: string) {
      // The login page has taken the place of all others.
      openChat();
      store.dispatch(authWithPassword({...getOAuthClient(), username, password}));
    },
    getOpenChatId: () => openChatId,
    /** Leaves the chat that was open, if any. */
    openChat,
  };
}

export type HeadlessApp = ReturnType<typeof startApp>;
