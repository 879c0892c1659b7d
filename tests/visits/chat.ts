import {roomIds} from '../../sandbox/world/chatRooms';
import {getPlayerId, HUBS, TEAMS} from '../../sandbox/world/story';
import type {Visits} from '../visit';

const HUB_ROOM_PARAMS = {channelId: roomIds.hub(HUBS.evening.id), channelType: 'HUB'};

export const visits: Visits = {
  // The app knows the members of a room only after the room has been open. The last visit of
  // `Messages` checks the members.
  ChatMemberList: {params: () => HUB_ROOM_PARAMS, shows: 'Member list'},
  Chats: {shows: 'Thanks for the carry!'},
  Messages: [
    {
      params: () => ({channelId: getPlayerId('Mirelle'), channelType: 'USER'}),
      shows: 'Message Mirelle',
    },
    {
      params: () => ({channelId: getPlayerId('Tarkin_9'), channelType: 'USER'}),
      shows: 'Sensitive content',
      presses: [["I wish I hadn't opened that", 'Delete']],
    },
    {
      params({chat}) {
        // Confirm the next message late, so that the page shows it as "Sending".
        chat.interceptStanza = stanza => {
          if (!stanza.getChild('body')) return undefined;
          chat.interceptStanza = undefined;
          return 5000;
        };
        return {channelId: roomIds.team(TEAMS.fiveAlive.id), channelType: 'TEAM'};
      },
      shows: '@demo',
      presses: [
        ['Emoji', 'grinning face'],
        ['grinning face', 'Send'],
        ['Send', 'Sending'],
      ],
    },
    {
      params: () => HUB_ROOM_PARAMS,
      // The member list shows the badge "Premium" only for players whose profile has been loaded.
      screensBelow: [{name: 'User', params: {id: getPlayerId('demo')}}],
      shows: 'Three more for a full queue!',
      presses: [['Member list', /^Online/]],
    },
  ],
  NewChat: {shows: 'Mirelle'},
};
