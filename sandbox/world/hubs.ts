import {Refusal} from '../http';
import {roomIds} from './chatRooms';
import type {Player} from './players';
import {rulesIdOf} from './rules';
import {crowdIds, HUBS, type StoryHub} from './story';
import type {World} from './world';

interface Terms {
  joinPermissions: 'PUBLIC' | 'INVITED_ONLY';
  checkRegion: boolean;
  minSkillLevel: number;
  maxSkillLevel: number;
  slots: number;
}

export interface Hub extends StoryHub, Terms {
  members: Set<string>;
}

const USUAL: Terms = {
  joinPermissions: 'PUBLIC',
  checkRegion: false,
  minSkillLevel: 1,
  maxSkillLevel: 10,
  slots: 100_000,
};

/** One hub for each reason to be turned away. */
const TERMS: Record<string, Partial<Terms>> = {
  [HUBS.innerCircle.id]: {joinPermissions: 'INVITED_ONLY'},
  [HUBS.topFlight.id]: {minSkillLevel: 9, checkRegion: true},
  [HUBS.smallTable.id]: {slots: HUBS.smallTable.crowd},
};

const ROLES = [
  {guid: 'owner', name: 'owner'},
  {guid: 'member', name: 'member'},
];
const MEMBERS_MAY = [
  'invite_to_competition',
  'create_competitions_support_tickets',
  'chat_in_matchroom',
];
const OWNERS_MAY = [
  ...MEMBERS_MAY,
  'edit_competitions_name',
  'edit_competitions_memberships',
  'edit_match',
];

export const firstMembersOf = (hub: StoryHub) => [...hub.memberIds, ...crowdIds(hub.crowd)];

/** The hubs and who is in them. Their queues and leaderboards stand apart. */
export class Hubs {
  readonly all: Hub[] = Object.values(HUBS).map(hub => ({
    ...hub,
    ...USUAL,
    ...TERMS[hub.id],
    members: new Set(firstMembersOf(hub)),
  }));

  constructor(private readonly world: World) {}

  get(id: string): Hub {
    const hub = this.all.find(other => other.id === id);
    if (!hub) throw new Refusal(404, 'hub_not_found', 'No such hub');
    return hub;
  }

  of(playerId: string): Hub[] {
    return this.all.filter(({members}) => members.has(playerId));
  }

  summary(hub: Hub) {
    const {id: guid, name, game, members} = hub;
    return {
      guid,
      name,
      game,
      avatar: this.world.pictures.crest(hub),
      currentPlayersJoined: members.size,
    };
  }

  record(hub: Hub) {
    const {region, organizerId, joinPermissions, checkRegion, minSkillLevel, maxSkillLevel, slots} =
      hub;
    const organizerName = this.world.organizers.get(organizerId).name;
    const coverImage = this.world.pictures.cover(hub);
    return {
      ...this.summary(hub),
      region,
      joinPermissions,
      checkRegion,
      minSkillLevel,
      maxSkillLevel,
      slots,
      description: `Welcome to **${hub.name}**, run by ${organizerName}. Queue whenever you like: every match counts for the season's leaderboard.`,
      coverImage,
      backgroundImage: coverImage,
      organizerGuid: organizerId,
      organizerName,
      roles: ROLES,
      rulesGuid: rulesIdOf(organizerId),
      whitelistGeoCountries: [],
      applicationConfiguration: {applicationsEnabled: false},
    };
  }

  membership(hub: Hub, playerId: string) {
    if (!hub.members.has(playerId))
      throw new Refusal(404, 'membership_not_found', 'Not a member of this hub');
    const {nickname, avatar} = this.world.player(playerId);
    const isOwner = this.world.organizers.get(hub.organizerId).owner === playerId;
    return {
      competition: this.summary(hub),
      user: {guid: playerId, nickname, avatar},
      roles: isOwner ? ['owner', 'member'] : ['member'],
      permissions: isOwner ? OWNERS_MAY : MEMBERS_MAY,
    };
  }

  /** An invitation opens the door of a closed hub, and waives nothing else. */
  join(hub: Hub, player: Player, isInvited = false): void {
    const refuse = (code: string, message: string) => new Refusal(400, code, message);
    const account = player.games[hub.game];
    if (hub.members.has(player.id)) throw refuse('comp_br55', 'You are a member already');
    if (hub.joinPermissions === 'INVITED_ONLY' && !isInvited)
      throw new Refusal(403, 'invitation_required', 'This hub takes invited players only');
    if (hub.members.size >= hub.slots) throw refuse('comp_br28', 'This hub is full');
    if (!account) throw refuse('game_required', 'Connect the game first');
    if (hub.checkRegion && account.region !== hub.region)
      throw refuse('wrong_region', `This hub is for players in ${hub.region}`);
    if (account.skill_level < hub.minSkillLevel || account.skill_level > hub.maxSkillLevel) {
      throw refuse(
        'wrong_skill_level',
        `This hub is for levels ${hub.minSkillLevel} to ${hub.maxSkillLevel}`,
      );
    }
    hub.members.add(player.id);
    this.world.chats.changeMembership(roomIds.hub(hub.id), player.id, true);
    this.world.pushToPlayer(player.id, 'hub_joined', {entity: this.summary(hub)});
  }

  leave(hub: Hub, playerId: string): void {
    if (!hub.members.delete(playerId))
      throw new Refusal(404, 'membership_not_found', 'Not a member of this hub');
    const {queues} = this.world;
    for (const {entityId, queueId} of queues.entryOf(playerId).players) {
      if (entityId === hub.id) queues.leave(playerId, queues.get(queueId));
    }
    this.world.chats.changeMembership(roomIds.hub(hub.id), playerId, false);
    this.world.pushToPlayer(playerId, 'hub_left', {entity: this.summary(hub)});
  }
}
