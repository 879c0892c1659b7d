/*
 * Holds the hubs, built once from the story's data with join rules laid over it, and the live set
 * of members of each. `join` and `leave` update that set first and then tell the chat room and the
 * player. Summaries, records and memberships are put together from the same hub objects at each
 * call, so they show the current state.
 */
import {HttpError} from '../http';
import {roomIds} from './chatRooms';
import type {Player} from './players';
import {getRulesId} from './rules';
import {getCrowdIds, HUBS, type StoryHub} from './story';
import type {World} from './world';

interface JoinRules {
  joinPermissions: 'PUBLIC' | 'INVITED_ONLY';
  checkRegion: boolean;
  minSkillLevel: number;
  maxSkillLevel: number;
  slots: number;
}

export interface Hub extends StoryHub, JoinRules {
  members: Set<string>;
}

const DEFAULT_JOIN_RULES: JoinRules = {
  joinPermissions: 'PUBLIC',
  checkRegion: false,
  minSkillLevel: 1,
  maxSkillLevel: 10,
  slots: 100_000,
};

/** Each of these hubs rejects the demo player for a different reason. */
const JOIN_RULES: Record<string, Partial<JoinRules>> = {
  [HUBS.innerCircle.id]: {joinPermissions: 'INVITED_ONLY'},
  [HUBS.topFlight.id]: {minSkillLevel: 9, checkRegion: true},
  [HUBS.smallTable.id]: {slots: HUBS.smallTable.crowd},
};

const ROLES = [
  {guid: 'owner', name: 'owner'},
  {guid: 'member', name: 'member'},
];
const MEMBER_PERMISSIONS = [
  'invite_to_competition',
  'create_competitions_support_tickets',
  'chat_in_matchroom',
];
const OWNER_PERMISSIONS = [
  ...MEMBER_PERMISSIONS,
  'edit_competitions_name',
  'edit_competitions_memberships',
  'edit_match',
];

/**
 * Gives the members at the start, whatever has happened since. The leaderboards use it to generate
 * past scores.
 */
export const getInitialMemberIds = (hub: StoryHub) => [...hub.memberIds, ...getCrowdIds(hub.crowd)];

/** Hubs and their members. */
export class Hubs {
  /**
   * Later spreads win, so a hub's own entry in `JOIN_RULES` replaces single defaults. `topFlight`
   * thus takes levels 9 to 10: the minimum is its own and the maximum is the default.
   */
  readonly allHubs: Hub[] = Object.values(HUBS).map(hub => ({
    ...hub,
    ...DEFAULT_JOIN_RULES,
    ...JOIN_RULES[hub.id],
    members: new Set(getInitialMemberIds(hub)),
  }));

  constructor(private readonly world: World) {}

  get(id: string): Hub {
    const hub = this.allHubs.find(other => other.id === id);
    if (!hub) throw new HttpError(404, 'hub_not_found', 'No such hub');
    return hub;
  }

  getJoinedHubs(playerId: string): Hub[] {
    return this.allHubs.filter(({members}) => members.has(playerId));
  }

  toSummary(hub: Hub) {
    const {id: guid, name, game, members} = hub;
    return {
      guid,
      name,
      game,
      avatar: this.world.pictures.getCrestUrl(hub),
      currentPlayersJoined: members.size,
    };
  }

  toRecord(hub: Hub) {
    const {region, organizerId, joinPermissions, checkRegion, minSkillLevel, maxSkillLevel, slots} =
      hub;
    const organizerName = this.world.organizers.get(organizerId).name;
    const coverImage = this.world.pictures.getCoverUrl(hub);
    return {
      ...this.toSummary(hub),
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
      rulesGuid: getRulesId(organizerId),
      whitelistGeoCountries: [],
      applicationConfiguration: {applicationsEnabled: false},
    };
  }

  /**
   * The organizer's owner must also be in the member set, or the call ends in a 404 as for anyone
   * else. Owner rights come from the organizer and aren't stored in the hub.
   */
  getMembership(hub: Hub, playerId: string) {
    if (!hub.members.has(playerId))
      throw new HttpError(404, 'membership_not_found', 'Not a member of this hub');
    const {nickname, avatar} = this.world.getPlayer(playerId);
    const isOwner = this.world.organizers.get(hub.organizerId).owner === playerId;
    return {
      competition: this.toSummary(hub),
      user: {guid: playerId, nickname, avatar},
      roles: isOwner ? ['owner', 'member'] : ['member'],
      permissions: isOwner ? OWNER_PERMISSIONS : MEMBER_PERMISSIONS,
    };
  }

  /** Adds a member. Invited players can join private hubs, but all other rules still apply. */
  join(hub: Hub, player: Player, isInvited = false): void {
    const createError = (code: string, message: string) => new HttpError(400, code, message);
    const account = player.games[hub.game];
    // The order of the checks decides which error a player sees: a member of a full hub hears
    // about the membership, not about the missing slot. The account check must stay before those
    // for region and level, which read the account.
    if (hub.members.has(player.id)) throw createError('comp_br55', 'You are a member already');
    if (hub.joinPermissions === 'INVITED_ONLY' && !isInvited)
      throw new HttpError(403, 'invitation_required', 'This hub takes invited players only');
    if (hub.members.size >= hub.slots) throw createError('comp_br28', 'This hub is full');
    if (!account) throw createError('game_required', 'Connect the game first');
    if (hub.checkRegion && account.region !== hub.region)
      throw createError('wrong_region', `This hub is for players in ${hub.region}`);
    // Both limits belong to the allowed range, so level 9 passes a minimum of 9.
    if (account.skill_level < hub.minSkillLevel || account.skill_level > hub.maxSkillLevel) {
      throw createError(
        'wrong_skill_level',
        `This hub is for levels ${hub.minSkillLevel} to ${hub.maxSkillLevel}`,
      );
    }
    // Every check above throws before anything has changed, so a refused player causes no chat
    // update or event. The summary sent below already counts the new member.
    hub.members.add(player.id);
    this.world.chats.changeMembership(roomIds.hub(hub.id), player.id, true);
    this.world.emitToPlayer(player.id, 'hub_joined', {entity: this.toSummary(hub)});
  }

  leave(hub: Hub, playerId: string): void {
    // `delete` returns false for a non-member, so this one call both checks and removes.
    if (!hub.members.delete(playerId))
      throw new HttpError(404, 'membership_not_found', 'Not a member of this hub');
    const {queues} = this.world;
    // Leaving the hub also takes the player out of its queues, while entries for other hubs stay
    // as they are.
    for (const {entityId, queueId} of queues.getPlayerStatus(playerId).players) {
      if (entityId === hub.id) queues.leave(playerId, queues.get(queueId));
    }
    this.world.chats.changeMembership(roomIds.hub(hub.id), playerId, false);
    this.world.emitToPlayer(playerId, 'hub_left', {entity: this.toSummary(hub)});
  }
}
