import {Refusal} from '../http';
import {roomIds} from './chatRooms';
import type {Player} from './players';
import {
  crowdTeam,
  crowdTeamNumberOf,
  playerId as idOf,
  makeId,
  type StoryTeam,
  TEAMS,
} from './story';
import type {World} from './world';

export interface Team {
  guid: string;
  name: string;
  /** The team's tag. */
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

type NewTeam = Pick<Team, 'name' | 'game'> & Partial<Team>;

const ANSWER_MS = 4000;

const without = (ids: string[], id: string) => ids.filter(other => other !== id);

const foundedBy = (leader: string): Omit<Team, 'guid' | 'name' | 'nickname' | 'game'> => ({
  avatar: '',
  cover: '',
  leader,
  officers: [],
  members_ids: [leader],
  pending_members_ids: [],
  status: 'PERMANENT',
  team_type: 'premade',
});

/** The teams, who is in them, and who may change that. Every change is pushed. */
export class Teams {
  private readonly teams = new Map<string, Team>();
  private readonly seeded = new Set<string>();
  private founded = 0;

  constructor(private readonly world: World) {
    for (const told of Object.values(TEAMS)) this.seed(told);
    this.get(TEAMS.fiveAlive.id).officers.push(idOf('Mirelle'));
    this.get(TEAMS.paperTigers.id).pending_members_ids.push(idOf('demo'));
  }

  /** Of the crowd's teams, those that somebody has asked for. */
  all(): Team[] {
    return [...this.teams.values()];
  }

  find(id: string): Team | undefined {
    const number = this.seeded.has(id) ? undefined : crowdTeamNumberOf(id);
    if (number !== undefined) this.seed(crowdTeam(number));
    return this.teams.get(id);
  }

  get(id: string): Team {
    const team = this.find(id);
    if (!team) throw new Refusal(404, 'team_not_found', 'No such team');
    return team;
  }

  of(playerId: string): Team[] {
    return this.all().filter(team => team.members_ids.includes(playerId));
  }

  /** The team as its service sends it. */
  record(team: Team) {
    return {
      ...structuredClone(team),
      members: team.members_ids.map(id => this.entry(id)),
      pending_members: team.pending_members_ids.map(id => this.entry(id)),
    };
  }

  create(leader: Player, fields: NewTeam): Team {
    if (fields.status !== 'TEMPORARY') this.requireFreeName(fields.name);
    const team: Team = {
      ...foundedBy(leader.id),
      guid: makeId(60, ++this.founded),
      nickname: fields.name.slice(0, 4).toUpperCase(),
      ...fields,
    };
    this.teams.set(team.guid, team);
    this.world.pushToPlayer(leader.id, 'premade_team_created', this.pushed(team));
    return team;
  }

  update(team: Team, changes: Partial<Team>): void {
    if (changes.name !== undefined) this.requireFreeName(changes.name, team);
    Object.assign(team, changes);
    this.tell(team, 'updated', this.pushed(team));
  }

  /** Keeps a team that was made for one tournament. */
  promote(team: Team, name: string): void {
    if (team.status !== 'TEMPORARY') {
      throw new Refusal(400, 'team_not_temporary', 'This team is saved already');
    }
    this.update(team, {name, status: 'PERMANENT'});
  }

  invite(team: Team, player: Player): void {
    if (team.members_ids.includes(player.id)) {
      throw new Refusal(400, 'already_member', 'This player is in the team already');
    }
    if (!player.games[team.game]) {
      throw new Refusal(400, 'game_not_registered', "This player doesn't play the team's game");
    }
    if (team.pending_members_ids.includes(player.id)) return;
    team.pending_members_ids.push(player.id);
    this.tellOf(team, 'member_invited', player.id);
    this.world.after(ANSWER_MS, () => {
      const isOpen = this.find(team.guid)?.pending_members_ids.includes(player.id);
      if (isOpen && !this.world.logins.isSignedIn(player.id)) this.addMember(team, player);
    });
  }

  answerInvitation(team: Team, player: Player, isAccepted: boolean): void {
    if (!team.pending_members_ids.includes(player.id)) {
      throw new Refusal(404, 'invitation_not_found', 'There is no such invitation');
    }
    team.pending_members_ids = without(team.pending_members_ids, player.id);
    if (isAccepted) this.addMember(team, player);
    else this.tellOf(team, 'member_rejected', player.id);
  }

  /** With or without an invitation: a tournament's link lets players in too. */
  addMember(team: Team, player: Player): void {
    if (team.members_ids.includes(player.id)) return;
    team.pending_members_ids = without(team.pending_members_ids, player.id);
    team.members_ids.push(player.id);
    this.tellOf(team, 'member_accepted', player.id);
    this.world.chats.changeMembership(roomIds.team(team.guid), player.id, true);
  }

  remove(team: Team, playerId: string, how: 'quit' | 'kicked' = 'quit'): void {
    if (playerId === team.leader) {
      throw new Refusal(400, 'leader_cannot_leave', 'Make somebody else the leader first');
    }
    if (![...team.members_ids, ...team.pending_members_ids].includes(playerId)) {
      throw new Refusal(404, 'member_not_found', 'This player is not in the team');
    }
    team.members_ids = without(team.members_ids, playerId);
    team.pending_members_ids = without(team.pending_members_ids, playerId);
    team.officers = without(team.officers, playerId);
    this.tellOf(team, `member_${how}`, playerId);
    this.world.chats.changeMembership(roomIds.team(team.guid), playerId, false);
  }

  setRole(team: Team, playerId: string, role: string): void {
    if (!team.members_ids.includes(playerId) || playerId === team.leader) {
      throw new Refusal(400, 'role_not_changed', "This player's role can't be changed");
    }
    team.officers = without(team.officers, playerId);
    if (role === 'officer') team.officers.push(playerId);
    if (role === 'leader') {
      team.officers.push(team.leader);
      team.leader = playerId;
    }
    this.tell(team, 'roles_updated', this.pushed(team));
  }

  disband(team: Team): void {
    this.teams.delete(team.guid);
    this.tell(team, 'disbanded', {guid: team.guid});
  }

  /** Takes a player out of every team. One that they lead goes to the next member, if any. */
  forget(playerId: string): void {
    for (const team of this.all()) {
      if (![...team.members_ids, ...team.pending_members_ids].includes(playerId)) continue;
      const [heir] = without(team.members_ids, playerId);
      if (team.leader === playerId && heir) this.setRole(team, heir, 'leader');
      if (heir) this.remove(team, playerId);
      else this.disband(team);
    }
  }

  private seed(told: StoryTeam): void {
    const {pictures} = this.world;
    this.seeded.add(told.id);
    this.teams.set(told.id, {
      ...foundedBy(told.memberIds[0] as string),
      guid: told.id,
      name: told.name,
      nickname: told.tag,
      game: told.game,
      avatar: pictures.crest(told),
      cover: pictures.cover(told),
      members_ids: [...told.memberIds],
    });
  }

  private requireFreeName(name: string, own?: Team): void {
    if (!name?.trim()) throw new Refusal(400, 'invalid_name', 'A team needs a name');
    const isTaken = this.all().some(
      team => team !== own && team.name.toLowerCase() === name.trim().toLowerCase(),
    );
    if (isTaken) throw new Refusal(400, 'team_name_taken', 'A team of this name exists already');
  }

  private entry(playerId: string) {
    const {id, nickname, avatar} = this.world.player(playerId);
    return {guid: id, nickname, avatar};
  }

  private pushed(team: Team) {
    return {'@type': 'premade_team', ...this.record(team)};
  }

  private tellOf(team: Team, event: string, playerId: string): void {
    this.tell(team, event, {user: {'@type': 'user', ...this.entry(playerId)}});
  }

  private tell(team: Team, event: string, message: unknown): void {
    this.world.push(`premade_team_${team.guid}`, `premade_team_${event}`, message);
  }
}
