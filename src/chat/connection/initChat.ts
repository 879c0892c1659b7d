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
import {selectGroupChatChannelIds} from '#/chat/state/channels/selectors';
import {getHubMemberships, setupChannel} from '#/chat/state/channels/thunks';
import {getCounters} from '#/chat/state/counters/thunks';
import {getProductMemberships, productMembershipsTracker} from '#/chat/state/products/trackers';
import {sendPresence} from '#/chat/state/rooms/stanzas';
import {loadAndSubscribeToChannels} from '#/chat/state/rooms/thunks';
import type {ChatThunk} from '#/chat/state/services';
import {retryUntilLoaded, stopTimers} from '#/chat/state/timers';
import {getVCards} from '#/chat/state/vCards/thunks';
import type {FlagRecord} from '#/core/flags/api';
import {getFeatureFlags} from '#/core/flags/slice';
import logger from '#/core/log/logger';
import {getServerError, isNotFound} from '#/core/rest/errors';
import {getSessionNumber} from '#/core/store/session';
import {retryOnFailure} from '#/core/workers/retryOnFailure';
import {waitUntil} from '#/core/workers/waitUntil';
import {lobbyApi} from '#/matchmaking/data/lobbies/api';
import {getUserTeams} from '#/teams/data/requests';
import {
  FETCH_USER_CHAMPIONSHIP_MEMBERSHIPS_FAILURE,
  FETCH_USER_CHAMPIONSHIP_MEMBERSHIPS_SUCCESS,
  fetchUserChampionshipMembershipsRequest,
} from '#/tournaments/data/memberships/legacyRequests';
import type {chatConstants} from './chatConstants';
import {fetchTeams} from './teamLists';

type HostApplications = typeof chatConstants.HOST_APPLICATION;

interface ChatStartOptions {
  accessToken: string;
  hostApplication: HostApplications[keyof HostApplications];
}

interface HubMembershipOptions {
  numHubs?: {limit?: number};
}

const fetchChampionships = (userId: string) =>
  fetchUserChampionshipMembershipsRequest({userId, championshipStatus: 'inProgress'});

/**
 * Loads the player's party (called "lobby" in the backend) and adds its chat. Resolves to false if
 * the request must be retried.
 */
const fetchLobby = (): ChatThunk<Promise<boolean>> => dispatch => {
  const session = getSessionNumber();
  const hasSignedOut = () => session !== getSessionNumber();
  return lobbyApi.getLobbySelfV4().then(
    ({data}) => {
      if (data?.payload && !hasSignedOut()) dispatch(addLobbyV4Channel(data.payload));
      return true;
    },
    // If the service responds with a 404, the player has no party. A proxy can also send this status,
    // but not in the service's error format. The request must then be retried.
    error => isNotFound(error) && getServerError(error) !== undefined,
  );
};

/**
 * Retries failed requests for the player's hubs, teams, products and championships, because no
 * screen repeats these requests.
 */
export function* retryFailedMembershipRequests({numHubs}: HubMembershipOptions): Generator {
  // The chat starts only after the account has loaded, so this doesn't wait.
  const userId = yield* waitUntil(selectCurrentUserId, '*');
  const {SUCCESS, FAILURE} = productMembershipsTracker.actionTypes;
  yield* retryOnFailure(fetchHubMembershipsSuccess.type, fetchHubMembershipsFailure.type, () =>
    getHubMemberships(numHubs),
  );
  yield* retryOnFailure(getUserTeams.success.type, getUserTeams.failure.type, () =>
    fetchTeams(userId),
  );
  yield* retryOnFailure(SUCCESS, FAILURE, () => getProductMemberships({userId}));
  yield* retryOnFailure(
    FETCH_USER_CHAMPIONSHIP_MEMBERSHIPS_SUCCESS,
    FETCH_USER_CHAMPIONSHIP_MEMBERSHIPS_FAILURE,
    () => fetchChampionships(userId),
  );
}

/**
 * Restores conversations with unsent messages, because the server's list lacks a conversation until
 * its first message is sent.
 */
const restoreUnsentConversations = (): ChatThunk => (dispatch, getState) => {
  for (const [channelId, unsentMessages] of Object.entries(getState().localMessages)) {
    const channelType = getJidNodeChannelType(channelId);
    if (isRoomType(channelType) || Object.keys(unsentMessages).length === 0) continue;
    dispatch(setupChannel({channelId, channelType}));
  }
};

/** The maximum time to wait for the player's teams before requesting the unread counts. */
const MAX_WAIT_FOR_TEAMS_MS = 1000;

/** Connects to the chat server, and loads the player's rooms and unread counts. */
export const initChat =
  ({
    accessToken,
    numHubs,
    hostApplication,
  }: ChatStartOptions & HubMembershipOptions): ChatThunk<Promise<void>> =>
  async (dispatch, getState, {chatConnection, hostApi}) => {
    const userId = selectCurrentUserId(getState());
    if (!userId) return;
    const session = getSessionNumber();
    const hasSignedOut = () => session !== getSessionNumber();
    dispatch(getVCards([userId]));
    chatConnection.connect({userId, accessToken, hostApplication});
    sendPresence(chatConnection);
    dispatch(restoreUnsentConversations());
    const teamsRequest = dispatch(fetchTeams(userId));
    const otherRequests = [
      dispatch(getHubMemberships(numHubs)),
      dispatch(getProductMemberships({userId})),
      dispatch(fetchChampionships(userId)),
      dispatch(retryUntilLoaded('lobby', fetchLobby())),
    ];
    await Promise.race([
      teamsRequest,
      new Promise(resolve => setTimeout(resolve, MAX_WAIT_FOR_TEAMS_MS)),
    ]);
    if (hasSignedOut()) return;
    // Request the unread counts, which also fill the chat list. Don't wait for the remaining rooms,
    // because `fetchMissingCounters` requests their counts later.
    dispatch(getCounters());
    await Promise.all([teamsRequest, ...otherRequests]);
    if (hasSignedOut()) return;
    if (selectGroupChatChannelIds(getState()).length > 0) dispatch(loadAndSubscribeToChannels());
    hostApi.emit({type: 'USER_AUTHENTICATED', payload: null});
  };

interface HostSession extends ChatStartOptions {
  session: Parameters<typeof fetchCurrentSessionSuccess>[0];
  featureFlags?: FlagRecord[];
}

/** Starts the chat inside another app, which has already signed the player in. */
export const login =
  ({session, featureFlags, ...startOptions}: HostSession): ChatThunk =>
  (dispatch, getState) => {
    if (selectCurrentUserId(getState()) === session.guid) {
      logger.warn('Zelvan Chat Login: Chat login ignored: this user is already signed in');
      return;
    }
    dispatch(setAccessToken(startOptions.accessToken));
    dispatch(fetchCurrentSessionSuccess(session, {}));
    if (featureFlags) dispatch(getFeatureFlags.success('getFeatureFlags', featureFlags, undefined));
    dispatch(initChat(startOptions)).catch(logger.error);
  };

export const logout =
  (): ChatThunk =>
  (dispatch, _getState, {chatConnection}) => {
    chatConnection.disconnect();
    dispatch(stopTimers());
    dispatch(setAccessToken(undefined));
  };

export const openFindFriendsModal =
  (): ChatThunk =>
  (_dispatch, _getState, {hostApi}) =>
    hostApi.emit({type: 'OPEN_FIND_FRIENDS_MODAL', payload: null});
