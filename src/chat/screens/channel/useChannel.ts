import {useIsFocused} from '@react-navigation/native';
import {useEffect, useEffectEvent, useState} from 'react';
import type {RootState} from '#/app/rootReducer';
import {selectCurrentUserId} from '#/auth/currentUser/account';
import {type ChannelType, isRoomType} from '#/chat/state/addressing/channelTypes';
import {setActiveChannel} from '#/chat/state/channels/actions';
import {selectActiveChannel} from '#/chat/state/channels/selectors';
import {setupChannel} from '#/chat/state/channels/thunks';
import {makeMemberRecordId, type WithChannelId} from '#/chat/state/ids';
import type {RoomPhase} from '#/chat/state/rooms/roomOpenings';
import {
  selectChannelMemberIds,
  selectHasReceivedInvite,
  selectIsMember,
  selectRoomPhase,
  selectSubscriptionLevel,
} from '#/chat/state/rooms/selectors';
import {subscribeTracker} from '#/chat/state/rooms/trackers';
import type {ChatThunk} from '#/chat/state/services';
import {useBackgroundRefetch} from '#/core/device/useBackgroundRefetch';
import {useAppDispatch, useAppSelector} from '#/core/store/hooks';
import {selectIsConnected} from '#/navigation/connection/chatConnection';
import {selectBlock} from '#/users/data/blocks/selectors';
import {BlockType} from '#/users/data/blocks/types';

export interface ChannelParams extends WithChannelId {
  channelType: ChannelType;
  /** The faction of a match's team room; the second id of a nested hub's. */
  secondaryId?: string | null;
}

export type ChannelView = 'loading' | 'failed' | 'notMember' | 'shown';

interface RoomViewState {
  phase: RoomPhase;
  /** False once a room that lists others has said that it isn't there: nothing else that fails is its word. */
  isMember?: boolean;
  /** What is on screen already. */
  previousView: ChannelView;
}

/**
 * Only a first load shows a spinner. Later the room stays, and with it the composer. A failure stays
 * until the room is there, or the player asks again.
 */
export function chooseRoomView({phase, isMember, previousView}: RoomViewState): ChannelView {
  if (phase === 'notMember') return 'notMember';
  if (phase === 'open' || (phase === 'joining' && isMember)) return 'shown';
  const isUnready = phase === 'closed' || phase === 'loading' || phase === 'failed';
  if (previousView === 'shown' && isUnready) return 'shown';
  if (phase === 'failed' && isMember === false) return 'notMember';
  return phase === 'failed' || previousView === 'failed' ? 'failed' : 'loading';
}

/** The screen that comes may have said so before the one that goes. */
const clearActiveChannel =
  (channelId: string): ChatThunk =>
  (dispatch, getState) => {
    if (selectActiveChannel(getState()) === channelId) dispatch(setActiveChannel(null));
  };

/** Nobody writes to whom they have blocked. A block among rivals only keeps two out of one match. */
const selectHasBlocked = (state: RootState, userId: string, entityId: string): boolean =>
  selectBlock(state, {userId, entityId, entityType: 'user'})?.type === BlockType.Social;

/** Sets a channel up for a view, and keeps it the active one while that view is in front. */
export function useChannel({channelId, channelType, secondaryId}: ChannelParams) {
  const dispatch = useAppDispatch();
  const userId = useAppSelector(selectCurrentUserId) ?? '';
  const isConnected = useAppSelector(selectIsConnected);
  const isFocused = useIsFocused();
  const isRoom = isRoomType(channelType);
  const phase = useAppSelector(state => selectRoomPhase(state, {channelId}));
  const isMember = useAppSelector(state => {
    if (selectIsMember(state, {memberId: makeMemberRecordId({channelId, userId})})) return true;
    // One that is still being made isn't there either, but lists nobody yet.
    const hasMemberList = Boolean(selectChannelMemberIds(state, {channelId})?.length);
    return hasMemberList && subscribeTracker.selectError(state, {channelId}) ? false : undefined;
  });
  const isBlocked = useAppSelector(state => !isRoom && selectHasBlocked(state, userId, channelId));
  const isJoined = useAppSelector(state => selectSubscriptionLevel(state, {channelId}) !== 'NONE');
  const isJoining = useAppSelector(state =>
    Boolean(subscribeTracker.selectRequest(state, {channelId})),
  );
  const [previousView, setPreviousView] = useState<ChannelView>('loading');
  const view = isRoom ? chooseRoomView({phase, isMember, previousView}) : 'shown';
  if (view !== previousView) setPreviousView(view);
  const isShown = view === 'shown';
  // Who is in the room hears all that is said there, whatever else of it is missing.
  const [wasDisconnected, setWasDisconnected] = useState(false);
  const isDisconnected =
    isShown && !isJoined && (wasDisconnected || (phase === 'failed' && !isJoining));
  if (isDisconnected !== wasDisconnected) setWasDisconnected(isDisconnected);
  /** How often it was asked for again, unasked, since it was open. */
  const [retryCount, setRetryCount] = useState(0);
  if (phase === 'open' && retryCount > 0) setRetryCount(0);
  const isClosed = isRoom && phase === 'closed';

  const openChannel = () => {
    const channel = {channelId, channelType, secondaryId: secondaryId ?? undefined};
    if (userId && channelId && !isBlocked) dispatch(setupChannel({...channel, isActivation: true}));
  };
  const reopenChannel = useEffectEvent(openChannel);
  /** What the player asks for shows that it is under way. */
  const openWithSpinner = () => {
    if (previousView === 'failed') setPreviousView('loading');
    openChannel();
  };
  const onChannelChange = useEffectEvent(openWithSpinner);
  // biome-ignore lint/correctness/useExhaustiveDependencies: each is a reason to set it up
  useEffect(() => onChannelChange(), [channelId, channelType, secondaryId, userId, isBlocked]);
  // A reconnection closes every room, and a first connection is what a failed one may have lacked.
  useEffect(() => {
    if (isClosed) reopenChannel();
  }, [isClosed]);
  useEffect(() => {
    if (isConnected) reopenChannel();
  }, [isConnected]);
  // A room may still be in the making, and a refusal outlast every try while the connection is up.
  const hasFailed = phase === 'failed' && view !== 'notMember';
  useBackgroundRefetch(
    () => {
      if (!hasFailed) return;
      setRetryCount(retryCount + 1);
      openChannel();
    },
    {failureCount: hasFailed ? retryCount + 1 : 0},
  );
  // Whoever was turned away may be let in later.
  const isInvited = useAppSelector(state => selectHasReceivedInvite(state, {channelId}));
  useEffect(() => {
    if (isInvited) reopenChannel();
  }, [isInvited]);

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
    retry: openWithSpinner,
  };
}
