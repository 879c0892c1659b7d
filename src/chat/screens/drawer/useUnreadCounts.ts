import {useEffect, useEffectEvent} from 'react';
import {shallowEqual} from 'react-redux';
import {joinRoomsInBackground} from '#/chat/state/channels/thunks';
import type {Channel} from '#/chat/state/channels/types';
import {selectUnreadMessages} from '#/chat/state/counters/selectors';
import {selectHasReceivedInvite} from '#/chat/state/rooms/selectors';
import {useAppDispatch, useAppSelector} from '#/core/store/hooks';
import {selectIsConnected} from '#/navigation/connection/chatConnection';

/**
 * Returns the number of unread messages in each room. Joins the rooms, because otherwise the
 * numbers wouldn't change before the drawer is opened.
 */
export function useUnreadCounts(rooms: readonly Channel[]): number[] {
  const dispatch = useAppDispatch();
  const isConnected = useAppSelector(selectIsConnected);
  const roomIds = rooms.map(({channelId}) => channelId).join();
  const joinRooms = useEffectEvent(() => dispatch(joinRoomsInBackground(rooms)));
  // biome-ignore lint/correctness/useExhaustiveDependencies: new rooms must be joined too
  useEffect(() => {
    if (isConnected) joinRooms();
  }, [isConnected, roomIds]);
  // Join again after an invitation, because the rooms might have rejected the player before.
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
