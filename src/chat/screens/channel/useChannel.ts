import {useIsFocused} from '@react-navigation/native';
import {useEffect, useEffectEvent, useState} from 'react';
import type {RootState} from '#/app/rootReducer';
import {selectCurrentUserId} from '#/auth/currentUser/account';
import {type ChannelType, isRoomType} from '#/chat/state/addressing/channelTypes';
import {setActiveChannel} from '#/chat/state/channels/actions';
import {selectActiveChannel} from '#/chat/state/channels/selectors';
import {setupChannel} from '#/chat/state/channels/thunks';
import {forceRetry} from '#/chat/state/connectionState';
import {makeMemberRecordId, type WithChannelId, type WithUserId} from '#/chat/state/ids';
import type {RoomPhase} from '#/chat/state/rooms/roomOpenings';
import {
  selectChannelMemberIds,
  selectHasReceivedInvite,
  selectIsMember,
  selectRoomPhase,
  selectSubscriptionLevel,
} from '#/chat/state/rooms/selectors';
import {joinTracker} from '#/chat/state/rooms/trackers';
import type {ChatThunk} from '#/chat/state/services';
import {useBackgroundRefetch} from '#/core/device/useBackgroundRefetch';
import {useAppDispatch, useAppSelector} from '#/core/store/hooks';
import {selectIsConnected} from '#/navigation/connection/chatConnection';
import {selectBlock} from '#/users/data/blocks/selectors';
import {BlockType} from '#/users/data/blocks/types';

export interface ChannelParams extends WithChannelId {
  channelType: ChannelType;
  /**
   * Only set for the room of a faction (team) in a match, and for an additional room of a hub.
   * Distinguishes this room from the other rooms of the same match or hub.
   */
  secondaryId?: string | null;
}

export type ChannelView = 'loading' | 'failed' | 'notMember' | 'shown';

interface RoomViewState {
  phase: RoomPhase;
  /**
   * False only if the room wasn't found and its list of members lacks the player. Undefined while
   * the membership is unknown.
   */
  isMember?: boolean;
  /** The view that is on screen now. */
  previousView: ChannelView;
}

/**
 * Chooses what to show for a room. The spinner only appears during the first load, because the
 * composer must not disappear later. An error remains until the room opens or the player retries.
 */
export function chooseRoomView({phase, isMember, previousView}: RoomViewState): ChannelView {
  if (phase === 'notMember') return 'notMember';
  if (phase === 'open' || (phase === 'joining' && isMember)) return 'shown';
  const isUnready = phase === 'closed' || phase === 'loading' || phase === 'failed';
  if (previousView === 'shown' && isUnready) return 'shown';
  if (phase === 'failed' && isMember === false) return 'notMember';
  return phase === 'failed' || previousView === 'failed' ? 'failed' : 'loading';
}

/** Clears the active channel, unless the next screen has already set another channel. */
const clearActiveChannel =
  (channelId: string): ChatThunk =>
  (dispatch, getState) => {
    if (selectActiveChannel(getState()) === channelId) dispatch(setActiveChannel(null));
  };

/**
 * Whether the user has blocked another user in the chat. Ignores blocks that only prevent two
 * players from meeting in a match.
 */
const selectHasBlocked = (state: RootState, userId: string, entityId: string): boolean =>
  selectBlock(state, {userId, entityId, entityType: 'user'})?.type === BlockType.Social;

/**
 * Whether the user is a member of a room, or undefined while this is unknown. For example, a room
 * without a list of members might not have been created yet.
 */
function selectKnownMembership(
  state: RootState,
  {channelId, userId}: WithChannelId & WithUserId,
): boolean | undefined {
  if (selectIsMember(state, {memberId: makeMemberRecordId({channelId, userId})})) return true;
  const hasMemberList = Boolean(selectChannelMemberIds(state, {channelId})?.length);
  const wasRoomNotFound = Boolean(joinTracker.selectError(state, {channelId}));
  return hasMemberList && wasRoomNotFound ? false : undefined;
}

/** Whether to show an error above a room's messages, because new messages might be missing. */
function useIsDisconnected({
  channelId,
  phase,
  isShown,
}: WithChannelId & {phase: RoomPhase; isShown: boolean}): boolean {
  const isJoined = useAppSelector(state => selectSubscriptionLevel(state, {channelId}) !== 'NONE');
  const isJoining = useAppSelector(state => Boolean(joinTracker.selectRequest(state, {channelId})));
  const [wasDisconnected, setWasDisconnected] = useState(false);
  const hasFailed = phase === 'failed' && !isJoining;
  // Once shown, the error remains until the room is joined, because a joined room receives all new
  // messages.
  const isDisconnected = isShown && !isJoined && (wasDisconnected || hasFailed);
  if (isDisconnected !== wasDisconnected) setWasDisconnected(isDisconnected);
  return isDisconnected;
}

interface ReopenOptions extends WithChannelId {
  phase: RoomPhase;
  view: ChannelView;
  isRoom: boolean;
  openChannel: () => void;
}

/** Opens a channel again in the background after a reconnect, an error or an invitation. */
function useAutomaticReopening({channelId, phase, view, isRoom, openChannel}: ReopenOptions): void {
  const reopenChannel = useEffectEvent(openChannel);
  // A reconnect closes all rooms, so open this room again. Also try again after the first
  // connection, because opening the room might have failed without a connection.
  const isClosed = isRoom && phase === 'closed';
  useEffect(() => {
    if (isClosed) reopenChannel();
  }, [isClosed]);
  const isConnected = useAppSelector(selectIsConnected);
  useEffect(() => {
    if (isConnected) reopenChannel();
  }, [isConnected]);

  /** The number of automatic retries since the room was last open. */
  const [retryCount, setRetryCount] = useState(0);
  if (phase === 'open' && retryCount > 0) setRetryCount(0);
  // If the room couldn't be opened, retry in the background. The room might not exist yet, or the
  // server might have a temporary problem.
  const hasFailed = phase === 'failed' && view !== 'notMember';
  useBackgroundRefetch(
    () => {
      if (!hasFailed) return;
      setRetryCount(retryCount + 1);
      openChannel();
    },
    {failureCount: hasFailed ? retryCount + 1 : 0},
  );

  // Retry after an invitation, because the room might have rejected the player before.
  const isInvited = useAppSelector(state => selectHasReceivedInvite(state, {channelId}));
  useEffect(() => {
    if (isInvited) reopenChannel();
  }, [isInvited]);
}

/**
 * Opens a channel (a room or a one-to-one chat) for a screen. The channel is the active one while
 * the screen is focused.
 */
export function useChannel({channelId, channelType, secondaryId}: ChannelParams) {
  const dispatch = useAppDispatch();
  const userId = useAppSelector(selectCurrentUserId) ?? '';
  const isFocused = useIsFocused();
  const isRoom = isRoomType(channelType);
  const phase = useAppSelector(state => selectRoomPhase(state, {channelId}));
  const isMember = useAppSelector(state => selectKnownMembership(state, {channelId, userId}));
  const isBlocked = useAppSelector(state => !isRoom && selectHasBlocked(state, userId, channelId));
  const [previousView, setPreviousView] = useState<ChannelView>('loading');
  const view = isRoom ? chooseRoomView({phase, isMember, previousView}) : 'shown';
  if (view !== previousView) setPreviousView(view);
  const isDisconnected = useIsDisconnected({channelId, phase, isShown: view === 'shown'});

  const openChannel = () => {
    const channel = {channelId, channelType, secondaryId: secondaryId ?? undefined};
    if (userId && channelId && !isBlocked) dispatch(setupChannel({...channel, isActivation: true}));
  };
  const isConnected = useAppSelector(selectIsConnected);
  /** Opens the channel for a player who has just entered it or has pressed "Retry". */
  const openForPlayer = () => {
    // Replace an error with the spinner, so that the player sees a reaction to the retry.
    if (previousView === 'failed') setPreviousView('loading');
    // After a long outage, the next attempt to reconnect can be a minute away.
    if (!isConnected) dispatch(forceRetry());
    openChannel();
  };
  const onChannelChange = useEffectEvent(openForPlayer);
  // biome-ignore lint/correctness/useExhaustiveDependencies: the channel must be opened again when any of these values changes
  useEffect(() => onChannelChange(), [channelId, channelType, secondaryId, userId, isBlocked]);
  useAutomaticReopening({channelId, phase, view, isRoom, openChannel});

  useEffect(() => {
    if (!isFocused) return;
    dispatch(setActiveChannel(channelId));
    return () => dispatch(clearActiveChannel(channelId));
  }, [dispatch, channelId, isFocused]);

  return {
    view,
    isDisconnected,
    isRetrying: phase !== 'failed',
    isFocused,
    isBlocked,
    retry: openForPlayer,
  };
}
