import {roomIds} from '../../sandbox/world/chatRooms';
import {HUBS, playerId, TEAMS} from '../../sandbox/world/story';
import type {Visits} from '../visit';

const hubRoom = {channelId: roomIds.hub(HUBS.evening.id), channelType: 'HUB'};

export const visits: Visits = {
  // Its members are known once the room has been open: see the last visit of "Messages".
  ChatMemberList: {params: () => hubRoom, shows: 'Member list'},
  Chats: {shows: 'Thanks for the carry!'},
  Messages: [
    {
      params: () => ({channelId: playerId('Mirelle'), channelType: 'USER'}),
      shows: 'Message Mirelle',
    },
    {
      params: () => ({channelId: playerId('Tarkin_9'), channelType: 'USER'}),
      shows: 'Sensitive content',
      presses: [["I wish I hadn't opened that", 'Delete']],
    },
    {
      params: () => ({channelId: roomIds.team(TEAMS.fiveAlive.id), channelType: 'TEAM'}),
      shows: '@demo',
    },
    {
      params: () => hubRoom,
      shows: 'Three more for a full queue!',
      presses: [['Member list', /^Online/]],
    },
  ],
  NewChat: {shows: 'Mirelle'},
};
