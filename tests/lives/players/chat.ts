import {CONNECTING} from '#/chat/state/connectionState';
import {roomIds} from '#sandbox/world/chatRooms';
import {TEAMS} from '#sandbox/world/story';
import {disruptions} from '../disruptions';
import type {HeadlessApp} from '../headlessApp';
import type {SimulationArea, WrittenMessage} from '../simulation';
import {headlessArea} from './headlessArea';
import {isRoom, isSignedIn, writingSteps} from './writingSteps';

/** Two players on three phones, who write messages in rooms and in direct chats. */
export const chat: SimulationArea<HeadlessApp> = {
  ...headlessArea,
  phones: ['demo', 'demo', 'Ostrava'],
  steps: {
    ...writingSteps,
    /** Opens the chat with the newest message from another player, like a tap on a notification. */
    async openNewestChat(phone, {writtenMessages}) {
      const isForPlayer = ({author, channelId, isDraft}: WrittenMessage<HeadlessApp>) =>
        author !== phone.playerId &&
        !isDraft &&
        (isRoom(channelId) || channelId === phone.playerId);
      const last = [...writtenMessages].reverse().find(isForPlayer);
      if (!last || !isSignedIn(phone)) return undefined;
      const channelId = isRoom(last.channelId) ? last.channelId : last.author;
      if (!phone.state.channels[channelId]) return undefined;
      await phone.run(app => app.openChat(channelId));
      return `opens ${channelId}, where "${last.body}" was written`;
    },
    /** The phone is offline while its player joins or leaves a team on another device. */
    async changeTeamWhileOffline(phone, simulation) {
      const {random, network} = simulation;
      const {world} = network.platform;
      const team = world.teams.find(random.pick(Object.values(TEAMS)).id);
      if (!team || !isSignedIn(phone) || !phone.isOnline) return undefined;
      // A phone that starts fetches the player's teams first. It misses changes until its chat has
      // connected.
      const isChatConnecting = simulation.phones.some(
        ({playerId, state}) =>
          playerId === phone.playerId && state.socketConnection.currentState === CONNECTING,
      );
      if (isChatConnecting) return undefined;
      const description = await disruptions.goOffline?.(phone, simulation as never);
      const isMember = team.members_ids.includes(phone.playerId);
      if (!isMember) world.teams.addMember(team, world.getPlayer(phone.playerId));
      else if (team.leader === phone.playerId) world.teams.disband(team);
      else world.teams.remove(team, phone.playerId);
      return `${description}, and ${isMember ? 'leaves' : 'joins'} the team ${team.name}`;
    },
    async closeChat(phone) {
      if (!phone.app.getOpenChatId()) return undefined;
      await phone.run(app => app.openChat());
      return 'returns to the chat list';
    },
  },
  isAcceptable(difference, {state}) {
    const [, teamId] =
      /^(?:channels|counters)\.team-([^_\s]+) is .*, not absent$/.exec(difference) ?? [];
    if (!teamId) return headlessArea.isAcceptable(difference);
    // If a player joins and leaves a team between two lists of the player's teams, the app can't
    // distinguish this team from a team that the platform never lists, and keeps its chat until the
    // next start. But the app must have noticed that the room has removed the player.
    return !(teamId in state.listedTeams) && !(roomIds.team(teamId) in state.subscriptions);
  },
};
