/*
 * Keeps the game's teams in memory and turns each membership or role change into an event. Story
 * teams are loaded when the class is constructed, while crowd teams are built by the first lookup
 * of their id, so lookups have to go through `find` or `get`. Callers pass the resulting `Team`
 * object back into the changing methods, which edit it in place, so the map, timers and callers
 * share one state. Changes to who belongs to a team also reach its chat room, and an invitation
 * starts a timer that may accept it later.
 */
import {HttpError} from '../http';
import {roomIds} from './chatRooms';
import type {Player} from './players';
import {
  getCrowdTeam,
  getCrowdTeamNumber,
  getPlayerId,
  makeId,
  type StoryTeam,
  TEAMS,
} from './story';
import type {World} from './world';

/**
 * `invite` and `addMember` keep a member from also being pending, and `setRole` keeps the leader
 * out of `officers`. `create` and `update` copy the fields they get without checking these rules,
 * so callers that pass id lists or a leader have to respect them.
 */
export interface Team {
  guid: string;
  name: string;
  /** The team's tag, such as "FIVE". */
  nickname: string;
  avatar: string;
  cover: string;
  game: string;
  leader: string;
  officers: string[];
  members_ids: string[];
  pending_members_ids: string[];
  status: 'PERMANENT' | 'TEMPORARY';
  team_type: string;
}

type NewTeamFields = Pick<Team, 'name' | 'game'> & Partial<Team>;

const REPLY_DELAY_MS = 4000;

/**
 * Returns a new array and leaves the old one as it was, so the result has to be assigned back. An
 * id that isn't in the list changes nothing.
 */
const removeId = (ids: string[], id: string) => ids.filter(other => other !== id);

/**
 * Builds fresh arrays on each call, so that pushing an id into one team's lists can't show up in
 * another team. The leader is counted as a member from the start.
 */
const createInitialFields = (
  leader: string,
): Omit<Team, 'guid' | 'name' | 'nickname' | 'game'> => ({
  avatar: '',
  cover: '',
  leader,
  officers: [],
  members_ids: [leader],
  pending_members_ids: [],
  status: 'PERMANENT',
  team_type: 'premade',
});

/** Teams and their members. Every change is sent as an event. */
export class Teams {
  private readonly teamsById = new Map<string, Team>();
  /**
   * Ids of story and crowd teams that were added once. They stay here after a team is disbanded,
   * which is what stops `find` from building it again.
   */
  private readonly seededIds = new Set<string>();
  /**
   * Only ever goes up, so a disbanded team's number isn't used for a later one.
   */
  private createdCount = 0;

  /**
   * Adding the story teams reads `world.pictures`, so the world has to set that before it
   * constructs this class. The other services of the world are first needed when a method is
   * called.
   */
  constructor(private readonly world: World) {
    for (const storyTeam of Object.values(TEAMS)) this.addStoryTeam(storyTeam);
    this.get(TEAMS.fiveAlive.id).officers.push(getPlayerId('Mirelle'));
    this.get(TEAMS.paperTigers.id).pending_members_ids.push(getPlayerId('demo'));
  }

  /** Returns all teams, except generated ones that nobody has requested yet. */
  getAllTeams(): Team[] {
    // The copy lets callers filter it, or disband teams while looping over it, without touching
    // the map.
    return [...this.teamsById.values()];
  }

  find(id: string): Team | undefined {
    // A known id skips the generator. Otherwise a second lookup would replace the stored crowd
    // team and lose its changes, or bring back a disbanded one.
    const number = this.seededIds.has(id) ? undefined : getCrowdTeamNumber(id);
    if (number !== undefined) this.addStoryTeam(getCrowdTeam(number));
    return this.teamsById.get(id);
  }

  get(id: string): Team {
    const team = this.find(id);
    if (!team) throw new HttpError(404, 'team_not_found', 'No such team');
    return team;
  }

  getJoinedTeams(playerId: string): Team[] {
    return this.getAllTeams().filter(team => team.members_ids.includes(playerId));
  }

  /** Converts a team to the team service's format. */
  toRecord(team: Team) {
    // The clone detaches the record from the live team, so later changes to its id lists don't
    // alter a record or event message made earlier. Names and avatars of members are looked up at
    // this moment.
    return {
      ...structuredClone(team),
      members: team.members_ids.map(id => this.toMember(id)),
      pending_members: team.pending_members_ids.map(id => this.toMember(id)),
    };
  }

  create(leader: Player, fields: NewTeamFields): Team {
    // Temporary teams may share a name with another team. Their name is checked when `promote`
    // makes them permanent.
    if (fields.status !== 'TEMPORARY') this.requireAvailableName(fields.name);
    // The given fields come last and win over the defaults. Without a given nickname, "Night Owls"
    // gets the tag "NIGH".
    const team: Team = {
      ...createInitialFields(leader.id),
      guid: makeId(60, ++this.createdCount),
      nickname: fields.name.slice(0, 4).toUpperCase(),
      ...fields,
    };
    this.teamsById.set(team.guid, team);
    // This event goes to the leader directly, whereas later ones are sent on the team's own
    // channel.
    this.world.emitToPlayer(leader.id, 'premade_team_created', this.toEventMessage(team));
    return team;
  }

  update(team: Team, changes: Partial<Team>): void {
    // Checked before anything is assigned, so a refused name leaves the team unchanged. Passing
    // the team itself lets it keep its name or change only the case.
    if (changes.name !== undefined) this.requireAvailableName(changes.name, team);
    Object.assign(team, changes);
    this.emitTeamEvent(team, 'updated', this.toEventMessage(team));
  }

  /** Makes a team permanent that was created for a single tournament. */
  promote(team: Team, name: string): void {
    if (team.status !== 'TEMPORARY') {
      throw new HttpError(400, 'team_not_temporary', 'This team is saved already');
    }
    // Setting both fields in one call sends a single event, and a name that is taken leaves the
    // team temporary.
    this.update(team, {name, status: 'PERMANENT'});
  }

  invite(team: Team, player: Player, inviterId: string): void {
    if (team.members_ids.includes(player.id)) {
      throw new HttpError(400, 'already_member', 'This player is in the team already');
    }
    if (!player.games[team.game]) {
      throw new HttpError(400, 'game_not_registered', "This player doesn't play the team's game");
    }
    // Inviting a pending player again is accepted silently, without a second event, notification
    // or timer.
    if (team.pending_members_ids.includes(player.id)) return;
    team.pending_members_ids.push(player.id);
    this.emitMemberEvent(team, 'member_invited', player.id);
    const {guid: id, name, avatar} = team;
    this.world.activities.notify(player, {
      type: 'user_team_invite',
      reference: {id, type: 'team', name, avatar},
      actorId: inviterId,
    });
    // Players who aren't signed in accept by themselves after the delay. The team is looked up
    // again because it may have been disbanded, and the invitation may have been answered or
    // withdrawn in the meantime.
    this.world.setTimer(REPLY_DELAY_MS, () => {
      const isOpen = this.find(team.guid)?.pending_members_ids.includes(player.id);
      if (isOpen && !this.world.logins.isSignedIn(player.id)) this.addMember(team, player);
    });
  }

  answerInvitation(team: Team, player: Player, isAccepted: boolean): void {
    if (!team.pending_members_ids.includes(player.id)) {
      throw new HttpError(404, 'invitation_not_found', 'There is no such invitation');
    }
    // The invitation is used up whatever the answer, so answering a second time fails with a 404.
    team.pending_members_ids = removeId(team.pending_members_ids, player.id);
    if (isAccepted) this.addMember(team, player);
    else this.emitMemberEvent(team, 'member_rejected', player.id);
  }

  /**
   * Adds a member without checking for a team invitation, because players can also join through a
   * tournament's invitation link.
   */
  addMember(team: Team, player: Player): void {
    if (team.members_ids.includes(player.id)) return;
    team.pending_members_ids = removeId(team.pending_members_ids, player.id);
    team.members_ids.push(player.id);
    this.emitMemberEvent(team, 'member_accepted', player.id);
    this.world.chats.changeMembership(roomIds.team(team.guid), player.id, true);
  }

  /**
   * Also withdraws a pending invitation, since it accepts invited players as well as members. The
   * reason only picks the event name, such as "member_kicked".
   */
  remove(team: Team, playerId: string, reason: 'quit' | 'kicked' = 'quit'): void {
    if (playerId === team.leader) {
      throw new HttpError(400, 'leader_cannot_leave', 'Make somebody else the leader first');
    }
    if (![...team.members_ids, ...team.pending_members_ids].includes(playerId)) {
      throw new HttpError(404, 'member_not_found', 'This player is not in the team');
    }
    team.members_ids = removeId(team.members_ids, playerId);
    team.pending_members_ids = removeId(team.pending_members_ids, playerId);
    team.officers = removeId(team.officers, playerId);
    this.emitMemberEvent(team, `member_${reason}`, playerId);
    this.world.chats.changeMembership(roomIds.team(team.guid), playerId, false);
  }

  /**
   * A role other than "officer" or "leader" makes the player a plain member.
   */
  setRole(team: Team, playerId: string, role: string): void {
    if (!team.members_ids.includes(playerId) || playerId === team.leader) {
      throw new HttpError(400, 'role_not_changed', "This player's role can't be changed");
    }
    // Removing the id first avoids a duplicate when an officer is made officer again, and keeps a
    // new leader out of the officers.
    team.officers = removeId(team.officers, playerId);
    if (role === 'officer') team.officers.push(playerId);
    if (role === 'leader') {
      // The old leader has to be stored as an officer before `leader` is overwritten on the next
      // line.
      team.officers.push(team.leader);
      team.leader = playerId;
    }
    this.emitTeamEvent(team, 'roles_updated', this.toEventMessage(team));
  }

  disband(team: Team): void {
    this.teamsById.delete(team.guid);
    this.emitTeamEvent(team, 'disbanded', {guid: team.guid});
    for (const playerId of team.members_ids)
      this.world.chats.changeMembership(roomIds.team(team.guid), playerId, false);
  }

  /** Removes a player from all teams. If they lead a team, the next member becomes its leader. */
  removeFromAllTeams(playerId: string): void {
    for (const team of this.getAllTeams()) {
      if (![...team.members_ids, ...team.pending_members_ids].includes(playerId)) continue;
      // With members A, B and C and A leaving, this picks B. It is undefined only if nobody else
      // is left, and then the team is disbanded.
      const [newLeaderId] = removeId(team.members_ids, playerId);
      // Leadership has to move first, because `remove` refuses the leader. The old leader becomes
      // an officer for a moment, which `remove` clears again.
      if (team.leader === playerId && newLeaderId) this.setRole(team, newLeaderId, 'leader');
      if (newLeaderId) this.remove(team, playerId);
      else this.disband(team);
    }
  }

  /**
   * The first id in the story's member list becomes the leader. The list is copied so that joining
   * and leaving don't change the story data.
   */
  private addStoryTeam(storyTeam: StoryTeam): void {
    const {pictures} = this.world;
    this.seededIds.add(storyTeam.id);
    this.teamsById.set(storyTeam.id, {
      ...createInitialFields(storyTeam.memberIds[0] as string),
      guid: storyTeam.id,
      name: storyTeam.name,
      nickname: storyTeam.tag,
      game: storyTeam.game,
      avatar: pictures.getCrestUrl(storyTeam),
      cover: pictures.getCoverUrl(storyTeam),
      members_ids: [...storyTeam.memberIds],
    });
  }

  /**
   * Ignores case and outer spaces of the new name, so " Owls " collides with "OWLS". Temporary
   * teams count too, but crowd teams that nobody has looked up yet don't.
   */
  private requireAvailableName(name: string, renamedTeam?: Team): void {
    if (!name?.trim()) throw new HttpError(400, 'invalid_name', 'A team needs a name');
    const isTaken = this.getAllTeams().some(
      team => team !== renamedTeam && team.name.toLowerCase() === name.trim().toLowerCase(),
    );
    if (isTaken) throw new HttpError(400, 'team_name_taken', 'A team of this name exists already');
  }

  private toMember(playerId: string) {
    const {id, nickname, avatar} = this.world.getPlayer(playerId);
    return {guid: id, nickname, avatar};
  }

  private toEventMessage(team: Team) {
    return {'@type': 'premade_team', ...this.toRecord(team)};
  }

  private emitMemberEvent(team: Team, event: string, playerId: string): void {
    this.emitTeamEvent(team, event, {user: {'@type': 'user', ...this.toMember(playerId)}});
  }

  private emitTeamEvent(team: Team, event: string, message: unknown): void {
    this.world.emit(`premade_team_${team.guid}`, `premade_team_${event}`, message);
  }
}
