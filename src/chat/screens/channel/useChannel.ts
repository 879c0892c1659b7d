import {useIsFocused} from '@react-navigation/native';
import {useEffect, useEffectEvent} from 'react';
import {selectCurrentUserId} from '#/auth/currentUser/account';
import {type ChannelType, isRoomType} from '#/chat/state/addressing/channelTypes';
import {setActiveChannel} from '#/chat/state/channels/actions';
import {setupChannel} from '#/chat/state/channels/commands';
import {selectActiveChannel} from '#/chat/state/channels/selectors';
import {makeMemberRecordId, type OfChannel} from '#/chat/state/ids';
import type {RoomPhase} from '#/chat/state/rooms/opening';
import {selectHasMeta, selectIsMember, selectRoomPhase} from '#/chat/state/rooms/selectors';
import type {ChatCommand} from '#/chat/state/services';
import {useAppDispatch, useAppSelector} from '#/core/store/hooks';
import {selectIsConnected} from '#/navigation/connection/chatConnection';

export interface ChannelAddress extends OfChannel {
  channelType: ChannelType;
  /** The faction of a match's team room; the second id of a nested hub's. */
  secondaryId?: string | null;
}

interface Room {
  phase: RoomPhase;
  hasMeta: boolean;
  isMember: boolean;
}

/** "outdated": the room is still shown, but loading it again has failed. */
export type ChannelView = 'loading' | 'failed' | 'notMember' | 'shown' | 'outdated';

/** Only a first load shows a spinner. Later the room stays, and with it the composer. */
export function chooseRoomView({phase, hasMeta, isMember}: Room): ChannelView {
  if (phase === 'notMember') return 'notMember';
  if (phase === 'failed') return hasMeta ? 'outdated' : 'failed';
  if (!hasMeta || phase === 'awaitingInvite') return 'loading';
  return phase === 'joining' && !isMember ? 'loading' : 'shown';
}

/** The screen that comes may have said so before the one that goes. */
const deactivate =
  (channelId: string): ChatCommand =>
  (dispatch, getState) => {
    if (selectActiveChannel(getState()) === channelId) dispatch(setActiveChannel(null));
  };

/** Sets a channel up for a view, and keeps it the active one while that view is in front. */
export function useChannel({channelId, channelType, secondaryId}: ChannelAddress) {
  const dispatch = useAppDispatch();
  const userId = useAppSelector(selectCurrentUserId) ?? '';
  const isConnected = useAppSelector(selectIsConnected);
  const isFocused = useIsFocused();
  const isRoom = isRoomType(channelType);
  const isClosed = useAppSelector(
    state => isRoom && selectRoomPhase(state, {channelId}) === 'closed',
  );
  const view = useAppSelector(state =>
    isRoom
      ? chooseRoomView({
          phase: selectRoomPhase(state, {channelId}),
          hasMeta: selectHasMeta(state, {channelId}),
          isMember: selectIsMember(state, {memberId: makeMemberRecordId({channelId, userId})}),
        })
      : 'shown',
  );

  const setUp = () => {
    const channel = {channelId, channelType, secondaryId: secondaryId ?? undefined};
    if (userId && channelId) dispatch(setupChannel({...channel, isActivation: true}));
  };
  const onReason = useEffectEvent(setUp);
  // biome-ignore lint/correctness/useExhaustiveDependencies: each is a reason to set it up
  useEffect(() => onReason(), [channelId, channelType, secondaryId, userId]);
  // A reconnection closes every room, and a first connection is what a failed one may have lacked.
  useEffect(() => {
    if (isClosed) onReason();
  }, [isClosed]);
  useEffect(() => {
    if (isConnected) onReason();
  }, [isConnected]);

  useEffect(() => {
    if (!isFocused) return;
    dispatch(setActiveChannel(channelId));
    return () => dispatch(deactivate(channelId));
  }, [dispatch, channelId, isFocused]);

  return {view, isFocused, retry: setUp};
}
