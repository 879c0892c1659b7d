import {useIsFocused} from '@react-navigation/native';
import {useEffect, useEffectEvent, useState} from 'react';
import type {RootState} from '#/app/rootReducer';
import {selectCurrentUserId} from '#/auth/currentUser/account';
import {type ChannelType, isRoomType} from '#/chat/state/addressing/channelTypes';
import {setActiveChannel} from '#/chat/state/channels/actions';
import {setupChannel} from '#/chat/state/channels/commands';
import {selectActiveChannel} from '#/chat/state/channels/selectors';
import {makeMemberRecordId, type OfChannel} from '#/chat/state/ids';
import type {RoomPhase} from '#/chat/state/rooms/opening';
import {
  selectHasReceivedInvite,
  selectIsMember,
  selectRoomPhase,
} from '#/chat/state/rooms/selectors';
import type {ChatCommand} from '#/chat/state/services';
import {useReadAgain} from '#/core/device/useReadAgain';
import {useAppDispatch, useAppSelector} from '#/core/store/hooks';
import {selectIsConnected} from '#/navigation/connection/chatConnection';
import {selectBlock} from '#/users/data/blocks/selectors';
import {BlockType} from '#/users/data/blocks/types';

export interface ChannelAddress extends OfChannel {
  channelType: ChannelType;
  /** The faction of a match's team room; the second id of a nested hub's. */
  secondaryId?: string | null;
}

interface Room {
  phase: RoomPhase;
  isMember: boolean;
  /** It is on screen already. */
  isShown: boolean;
}

/** "outdated": the room is still shown, but loading it again has failed. */
export type ChannelView = 'loading' | 'failed' | 'notMember' | 'shown' | 'outdated';

/** Only a first load shows a spinner. Later the room stays, and with it the composer. */
export function chooseRoomView({phase, isMember, isShown}: Room): ChannelView {
  if (phase === 'notMember') return 'notMember';
  if (phase === 'failed') return isShown ? 'outdated' : 'failed';
  if (phase === 'open' || (phase === 'joining' && isMember)) return 'shown';
  const isLoadedAgain = isShown && (phase === 'closed' || phase === 'loading');
  return isLoadedAgain ? 'shown' : 'loading';
}

/** The screen that comes may have said so before the one that goes. */
const deactivate =
  (channelId: string): ChatCommand =>
  (dispatch, getState) => {
    if (selectActiveChannel(getState()) === channelId) dispatch(setActiveChannel(null));
  };

/** Nobody writes to whom they have blocked. A block among rivals only keeps two out of one match. */
const selectHasBlocked = (state: RootState, userId: string, entityId: string): boolean =>
  selectBlock(state, {userId, entityId, entityType: 'user'})?.type === BlockType.Social;

/** Sets a channel up for a view, and keeps it the active one while that view is in front. */
export function useChannel({channelId, channelType, secondaryId}: ChannelAddress) {
  const dispatch = useAppDispatch();
  const userId = useAppSelector(selectCurrentUserId) ?? '';
  const isConnected = useAppSelector(selectIsConnected);
  const isFocused = useIsFocused();
  const isRoom = isRoomType(channelType);
  const phase = useAppSelector(state => selectRoomPhase(state, {channelId}));
  const isMember = useAppSelector(state =>
    selectIsMember(state, {memberId: makeMemberRecordId({channelId, userId})}),
  );
  const isBlocked = useAppSelector(state => !isRoom && selectHasBlocked(state, userId, channelId));
  const [isShown, setIsShown] = useState(false);
  const view = isRoom ? chooseRoomView({phase, isMember, isShown}) : 'shown';
  const isShownNow = view === 'shown' || view === 'outdated';
  if (isShownNow !== isShown) setIsShown(isShownNow);
  const isClosed = isRoom && phase === 'closed';

  const setUp = () => {
    const channel = {channelId, channelType, secondaryId: secondaryId ?? undefined};
    if (userId && channelId && !isBlocked) dispatch(setupChannel({...channel, isActivation: true}));
  };
  const onReason = useEffectEvent(setUp);
  // biome-ignore lint/correctness/useExhaustiveDependencies: each is a reason to set it up
  useEffect(() => onReason(), [channelId, channelType, secondaryId, userId, isBlocked]);
  // A reconnection closes every room, and a first connection is what a failed one may have lacked.
  useEffect(() => {
    if (isClosed) onReason();
  }, [isClosed]);
  useEffect(() => {
    if (isConnected) onReason();
  }, [isConnected]);
  // A refusal may have outlasted every try, with the connection up all the while.
  useReadAgain(() => {
    if (phase === 'failed') setUp();
  });
  // Whoever was turned away may be let in later.
  const isInvited = useAppSelector(state => selectHasReceivedInvite(state, {channelId}));
  useEffect(() => {
    if (isInvited) onReason();
  }, [isInvited]);

  useEffect(() => {
    if (!isFocused) return;
    dispatch(setActiveChannel(channelId));
    return () => dispatch(deactivate(channelId));
  }, [dispatch, channelId, isFocused]);

  return {view, isShown: isShownNow, isFocused, isBlocked, retry: setUp};
}
