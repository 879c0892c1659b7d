import {select} from 'redux-saga/effects';
import {selectCurrentUserId} from '#/auth/currentUser/account';
import {fetchCurrentSessionSuccess} from '#/auth/session/actions';
import {setAccessToken} from '#/auth/tokens/actions';
import {getJidNodeChannelType} from '#/chat/state/addressing/channelIds';
import {isRoomType} from '#/chat/state/addressing/channelTypes';
import {
  addLobbyV4Channel,
  fetchHubMembershipsFailure,
  fetchHubMembershipsSuccess,
} from '#/chat/state/channels/actions';
import {getHubMemberships, setupChannel} from '#/chat/state/channels/commands';
import {selectGroupChatChannelIds} from '#/chat/state/channels/selectors';
import {getCounters} from '#/chat/state/counters/commands';
import {getProductMemberships, productMembershipsTracker} from '#/chat/state/products/trackers';
import {loadAndSubscribeToChannels} from '#/chat/state/rooms/commands';
import {sendPresence} from '#/chat/state/rooms/stanzas';
import type {ChatCommand} from '#/chat/state/services';
import {askUntilCome, stopTimers} from '#/chat/state/timers';
import {getVCards} from '#/chat/state/vCards/commands';
import type {FlagRecord} from '#/core/flags/api';
import {getFeatureFlags} from '#/core/flags/slice';
import logger from '#/core/log/logger';
import {currentSession} from '#/core/store/session';
import {insist} from '#/core/workers/insist';
import {lobbyApi} from '#/matchmaking/data/lobbies/api';
import {getUserTeams} from '#/teams/data/requests';
import {
  FETCH_USER_CHAMPIONSHIP_MEMBERSHIPS_FAILURE,
  FETCH_USER_CHAMPIONSHIP_MEMBERSHIPS_SUCCESS,
  fetchUserChampionshipMembershipsRequest,
} from '#/tournaments/data/memberships/olderFetch';
import type {chatConstants} from './chatConstants';

type HostApplications = typeof chatConstants.HOST_APPLICATION;

interface Start {
  accessToken: string;
  hostApplication: HostApplications[keyof HostApplications];
}

interface Rooms {
  numHubs?: {limit?: number};
}

const findTeams = (userId: string) => getUserTeams({userId, offset: 0, limit: 100});

const findChampionships = (userId: string) =>
  fetchUserChampionshipMembershipsRequest({userId, championshipStatus: 'inProgress'});

/** Until there is an answer, the player counts as in no party: the other chats don't depend on it. */
const findLobby = (): ChatCommand<Promise<boolean>> => dispatch => {
  const session = currentSession();
  return lobbyApi.getLobbySelfV4().then(
    ({data}) => {
      if (data?.payload && session === currentSession()) dispatch(addLobbyV4Channel(data.payload));
      return true;
    },
    () => false,
  );
};

/** What the chat reads of other services is read by nobody else: a failure must not be the end. */
export function* insistOnRooms({numHubs}: Rooms): Generator {
  const userId = (yield select(selectCurrentUserId)) as string;
  const {SUCCESS, FAILURE} = productMembershipsTracker.actionTypes;
  yield* insist(fetchHubMembershipsSuccess.type, fetchHubMembershipsFailure.type, () =>
    getHubMemberships(numHubs),
  );
  yield* insist(getUserTeams.success.type, getUserTeams.failure.type, () => findTeams(userId));
  yield* insist(SUCCESS, FAILURE, () => getProductMemberships({userId}));
  yield* insist(
    FETCH_USER_CHAMPIONSHIP_MEMBERSHIPS_SUCCESS,
    FETCH_USER_CHAMPIONSHIP_MEMBERSHIPS_FAILURE,
    () => findChampionships(userId),
  );
}

/** Of a conversation that begins with a message which never left, the server knows nothing. */
const listUnsent = (): ChatCommand => (dispatch, getState) => {
  for (const [channelId, unsent] of Object.entries(getState().localMessages)) {
    const channelType = getJidNodeChannelType(channelId);
    if (isRoomType(channelType) || Object.keys(unsent).length === 0) continue;
    dispatch(setupChannel({channelId, channelType}));
  }
};

/** The chat list waits no longer for the player's teams. Mostly they are there before the stream is. */
const TEAMS_HEAD_START = 1000;

/** Opens the connection, finds out which rooms the player has, and asks what is unread in them. */
export const initChat =
  ({accessToken, numHubs, hostApplication}: Start & Rooms): ChatCommand<Promise<void>> =>
  async (dispatch, getState, {chatConnection, hostApi}) => {
    const userId = selectCurrentUserId(getState());
    if (!userId) return;
    const session = currentSession();
    dispatch(getVCards([userId]));
    chatConnection.connect({userId, accessToken, hostApplication});
    sendPresence(chatConnection);
    dispatch(listUnsent());
    const teams = dispatch(findTeams(userId));
    const others = [
      dispatch(getHubMemberships(numHubs)),
      dispatch(getProductMemberships({userId})),
      dispatch(findChampionships(userId)),
      dispatch(askUntilCome('lobby', findLobby())),
    ];
    await Promise.race([teams, new Promise(resolve => setTimeout(resolve, TEAMS_HEAD_START))]);
    if (session !== currentSession()) return;
    // The answer brings every chat of the list. The rooms that other services know are counted later.
    dispatch(getCounters());
    await Promise.all([teams, ...others]);
    if (session !== currentSession()) return;
    if (selectGroupChatChannelIds(getState()).length > 0) dispatch(loadAndSubscribeToChannels());
    hostApi.emit({type: 'USER_AUTHENTICATED', payload: null});
  };

interface HostSession extends Start {
  session: Parameters<typeof fetchCurrentSessionSuccess>[0];
  featureFlags?: FlagRecord[];
}

/** For a host that has signed the player in by itself. */
export const login =
  ({session, featureFlags, ...start}: HostSession): ChatCommand =>
  (dispatch, getState) => {
    if (selectCurrentUserId(getState()) === session.guid) {
      logger.warn('Zelvan Chat Login: Chat login ignored: this user is already signed in');
      return;
    }
    dispatch(setAccessToken(start.accessToken));
    dispatch(fetchCurrentSessionSuccess(session, {}));
    if (featureFlags) dispatch(getFeatureFlags.success('getFeatureFlags', featureFlags, undefined));
    dispatch(initChat(start)).catch(logger.error);
  };

export const logout =
  (): ChatCommand =>
  (dispatch, _getState, {chatConnection}) => {
    chatConnection.disconnect();
    dispatch(stopTimers());
    dispatch(setAccessToken(undefined));
  };

export const openFindFriendsModal =
  (): ChatCommand =>
  (_dispatch, _getState, {hostApi}) =>
    hostApi.emit({type: 'OPEN_FIND_FRIENDS_MODAL', payload: null});
