import {useEffect, useEffectEvent} from 'react';
import {shallowEqual} from 'react-redux';
import {subscribeToRooms} from '#/chat/state/channels/thunks';
import type {Channel} from '#/chat/state/channels/types';
import {selectUnreadMessages} from '#/chat/state/counters/selectors';
import {selectHasReceivedInvite} from '#/chat/state/rooms/selectors';
import {useAppDispatch, useAppSelector} from '#/core/store/hooks';
import {selectIsConnected} from '#/navigation/connection/chatConnection';

/** How many messages are unread in each of a drawer's rooms, whether it has been open or not. */
export function useUnreadCounts(rooms: readonly Channel[]): number[] {
  const dispatch = useAppDispatch();
  const isConnected = useAppSelector(selectIsConnected);
  const roomIds = rooms.map(({channelId}) => channelId).join();
  const joinRooms = useEffectEvent(() => dispatch(subscribeToRooms(rooms)));
  // biome-ignore lint/correctness/useExhaustiveDependencies: other rooms are to be heard too
  useEffect(() => {
    if (isConnected) joinRooms();
  }, [isConnected, roomIds]);
  // A room may have turned away who came before their invitation.
  const isInvited = useAppSelector(state =>
    rooms.some(room => selectHasReceivedInvite(state, room)),
  );
  useEffect(() => {
    if (isInvited) joinRooms();
  }, [isInvited]);
  return useAppSelector(
    state => rooms.map(room => selectUnreadMessages(state, room) ?? 0),
    shallowEqual,
  );
}
