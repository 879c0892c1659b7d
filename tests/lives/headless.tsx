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
import {type Device, moveInto} from './device';
import {SETTINGS} from './settings';

/** An open chat, as far as it changes anything. */
function Chat({channelId}: {channelId: string}) {
  useChannel({channelId, channelType: getJidNodeChannelType(channelId)});
  useMessages({channelId});
  useMarkAsRead(channelId, true);
  return null;
}

/** Each row of a person asks for their card. */
function Person({userId}: {userId: string}) {
  useEnsureVCard(userId);
  return null;
}

/** What the tab of the friends keeps up to date. */
function Friends({userId}: {userId: string}) {
  const {revalidate} = useGetFriendRequestsCount({userId});
  useBackgroundRefetch(revalidate);
  const friendIds = useSelector(selectFriendsIds) ?? [];
  return [userId, ...friendIds].map(id => <Person key={id} userId={id} />);
}

function Screens({openChat}: {openChat?: string}) {
  const userId = useSelector(selectCurrentUserId);
  if (!userId) return null;
  return (
    <>
      <CurrentUserSocket />
      <Friends userId={userId} />
      {openChat && <Chat key={openChat} channelId={openChat} />}
    </>
  );
}

const inFront = {isFocused: () => true, addListener: () => () => undefined};

export function boot(device: Device) {
  moveInto(device);
  publishConfiguration({...makeConfiguration(SETTINGS, false), __IS_NOT_NODE_TEST__: false});
  const {store} = startServices();
  let openChat: string | undefined;
  const screens = () => (
    <NavigationContext.Provider value={inFront as never}>
      <Provider store={store}>
        <Screens openChat={openChat} />
      </Provider>
    </NavigationContext.Provider>
  );
  const view = create(screens(), {unstable_isConcurrent: true} as never);

  function open(channelId?: string): void {
    openChat = channelId;
    view.update(screens());
  }

  return {
    store,
    /** What players' steps dispatch. */
    commands: {...messages, ...operations, localMessageDeleteAction, logout},
    /** What a phone holds that nobody has signed in on. */
    untouched: () => rootReducer(undefined, {type: 'nothing'}),
    userId: () => selectCurrentUserId(store.getState()),
    signIn(username: string, password: string) {
      // The login page has taken the place of all others.
      open();
      store.dispatch(authWithPassword({...getOAuthClient(), username, password}));
    },
    openChat: () => openChat,
    /** Leaves the chat that was open, if any. */
    open,
  };
}

export type Headless = ReturnType<typeof boot>;
