import {Refusal} from '../../http';
import {roomIds} from '../chatRooms';
import type {Player} from '../players';
import {crowdPlayer, crowdTeam, makeId, type StoryTeam} from '../story';
import type {World} from '../world';
import {type LineUp, playersOf} from './lineUp';
import {requirementsOf} from './requirements';
import type {Tournament} from './tournament';

/** A team, or a single player, in a tournament. */
export interface Entry extends LineUp {
  id: string;
  teamId: string;
  /** Once it has checked in. Until then the status follows from its registration. */
  status?: 'checkedIn' | 'playing' | 'eliminated' | 'finished' | 'cancelled';
  /** It came by easy join, and may still lack players. */
  registrationId?: string;
  /** How its team was shown before that was disbanded with the tournament. */
  lastFace?: Face;
}

interface Face {
  id: string;
  name: string;
  avatar: string;
  type: 'mix' | 'premade' | 'user';
}

export type Changes = Partial<LineUp> & {teamId?: string};

const MOST_SUBSTITUTES = 2;

/** Who takes part in one tournament, and by which rules that changes. */
export class Entries {
  readonly all: Entry[];
  private made = 0;

  constructor(
    private readonly world: World,
    private readonly tournament: Tournament,
  ) {
    const {joined, teams = [], status} = tournament.seed;
    const {teamSize} = tournament.mode;
    const crowd = (i: number): Pick<StoryTeam, 'id' | 'memberIds'> =>
      teamSize > 1 ? crowdTeam(i) : {id: crowdPlayer(i).id, memberIds: [crowdPlayer(i).id]};
    this.all = Array.from({length: joined}, (_, i) => {
      const {id, memberIds} = teams[i] ?? crowd(i + tournament.number);
      const entry = this.make(id, memberIds.slice(0, teamSize));
      entry.substitutes = teams[i] ? memberIds.slice(teamSize) : [];
      if (status === 'checkin' && i % 3) entry.status = 'checkedIn';
      return entry;
    });
  }

  of(playerId: string): Entry | undefined {
    return this.all.find(entry => playersOf(entry).includes(playerId));
  }

  /** By its own id, its team's or its registration's. */
  find(id?: string): Entry | undefined {
    return this.all.find(
      entry => id && [entry.id, entry.teamId, entry.registrationId].includes(id),
    );
  }

  get withReservedSlot(): number {
    if (!this.tournament.seed.hasPreRegistration) return this.all.length;
    return this.all.filter(({status}) => status).length;
  }

  join(caller: Player, teamId: string, lineUp: Changes = {}): Entry {
    const {seed, mode} = this.tournament;
    this.requireOpen();
    if (seed.joinQueue === 'only') throw new Refusal(400, 'comp_br47', 'Join by the queue');
    this.requireSlot();
    const isAlone = teamId === caller.id;
    const entry = this.make(teamId, isAlone ? [caller.id] : (lineUp.roster ?? []));
    if (!isAlone) Object.assign(entry, pick(lineUp));
    if (!playersOf(entry).includes(caller.id)) throw new Refusal(403, 'forbidden', 'Not your team');
    if (seed.isEasyJoin) entry.registrationId = makeId(22, this.serial());
    this.requireSound(entry, isAlone ? [caller.id] : this.world.teams.get(teamId).members_ids);
    if (isAlone && mode.teamSize > 1) entry.teamId = this.foundTeam([caller.id]);
    return this.add(entry);
  }

  /** For those whom the join queue has brought together. */
  joinTogether(playerIds: string[]): Entry {
    const entry = this.make(this.foundTeam(playerIds), playerIds);
    if (this.tournament.seed.isEasyJoin) entry.registrationId = makeId(22, this.serial());
    return this.add(entry);
  }

  /** Takes the first free place of a team, as its invitation lets anybody. */
  addPlayer(entry: Entry, player: Player): void {
    if (playersOf(entry).includes(player.id)) return;
    this.requireOpen();
    const list = entry.roster.length < this.tournament.mode.teamSize ? 'roster' : 'substitutes';
    if (list === 'substitutes' && entry.substitutes.length >= MOST_SUBSTITUTES) {
      throw new Refusal(400, 'invitations_br5', 'This team is full');
    }
    const team = this.world.teams.get(entry.teamId);
    const changed = {...entry, [list]: [...entry[list], player.id]};
    this.requireSound(changed, [...team.members_ids, player.id]);
    this.world.teams.addMember(team, player);
    this.change(entry, changed);
  }

  update(entry: Entry, caller: Player, changes: Changes): void {
    this.requireCaptain(entry, caller);
    const changed = {...entry, ...pick(changes), teamId: changes.teamId ?? entry.teamId};
    // A whole line-up that names no coach has none.
    if (changes.substitutes && !changes.coaches) changed.coaches = [];
    const members = this.world.teams.find(changed.teamId)?.members_ids ?? [entry.leader];
    if (changed.teamId !== entry.teamId) {
      // Those of the temporary team who aren't in the premade one stay behind.
      for (const list of ['roster', 'substitutes', 'coaches'] as const) {
        changed[list] = changes[list] ?? entry[list].filter(id => members.includes(id));
      }
    }
    this.requireSound(changed, members);
    const before = this.world.teams.find(entry.teamId);
    this.change(entry, changed);
    if (before?.status === 'TEMPORARY' && before.guid !== entry.teamId)
      this.world.teams.disband(before);
  }

  checkIn(entry: Entry, caller: Player): void {
    this.requireCaptain(entry, caller);
    if (this.tournament.status !== 'checkin')
      throw new Refusal(400, 'comp_br47', 'The check-in is not open');
    if (!this.isReady(entry))
      throw new Refusal(400, 'comp_br61', 'The team is not ready', [this.tournament.mode.teamSize]);
    if (this.tournament.seed.hasPreRegistration && !entry.status) this.requireSlot();
    this.change(entry, {status: 'checkedIn'});
    this.tournament.tellParticipants();
  }

  leave(entry: Entry, caller: Player): void {
    this.requireCaptain(entry, caller);
    this.all.splice(this.all.indexOf(entry), 1);
    this.tellGone(entry, playersOf(entry));
    const team = this.world.teams.find(entry.teamId);
    if (team?.status === 'TEMPORARY') this.world.teams.disband(team);
    this.tournament.tellParticipants();
  }

  removePlayer(entry: Entry, caller: Player, playerId: string): void {
    if (playerId === caller.id) this.requireOpen();
    else this.requireCaptain(entry, caller);
    if (playerId === entry.leader)
      throw new Refusal(400, 'leader_cannot_leave', 'Make somebody else the captain first');
    const without = (ids: string[]) => ids.filter(id => id !== playerId);
    const {roster, substitutes, coaches} = entry;
    this.change(entry, {
      roster: without(roster),
      substitutes: without(substitutes),
      coaches: without(coaches),
    });
    const team = this.world.teams.find(entry.teamId);
    if (team?.status === 'TEMPORARY' && team.leader !== playerId)
      this.world.teams.remove(team, playerId);
  }

  /** Each of its players hears what the change means for them. */
  change(entry: Entry, changes: Partial<Entry> = {}): void {
    const before = playersOf(entry);
    Object.assign(entry, changes);
    const now = playersOf(entry);
    this.tellGone(
      entry,
      before.filter(id => !now.includes(id)),
    );
    for (const id of now) this.tell(entry, id, before.includes(id) ? 'Updated' : 'Created');
  }

  isReady(entry: Entry): boolean {
    if (entry.roster.length !== this.tournament.mode.teamSize) return false;
    return (
      !entry.registrationId ||
      entry.roster.every(id => this.requirements(id).every(({isMet}) => isMet))
    );
  }

  statusOf(entry: Entry): string {
    if (entry.status) return entry.status;
    if (this.tournament.seed.hasPreRegistration)
      return this.isReady(entry) ? 'registered' : 'preRegistered';
    return this.isReady(entry) ? 'joined' : 'preJoined';
  }

  /** What was put together for this tournament alone goes with it. */
  disbandTemporary(): void {
    for (const entry of this.all) {
      const team = this.world.teams.find(entry.teamId);
      if (team?.status !== 'TEMPORARY') continue;
      entry.lastFace = this.faceOf(entry);
      this.world.teams.disband(team);
    }
  }

  /** How it is shown: by its team, or by the player who is it. */
  faceOf({teamId, lastFace}: Entry): Face {
    const team = this.world.teams.find(teamId);
    if (team) {
      const isTemporary = team.status === 'TEMPORARY';
      return {
        id: teamId,
        name: team.name,
        avatar: team.avatar,
        type: isTemporary ? 'mix' : 'premade',
      };
    }
    if (lastFace) return lastFace;
    const player = this.world.findPlayer(teamId);
    return {
      id: teamId,
      name: player?.nickname ?? 'Disbanded team',
      avatar: player?.avatar ?? '',
      type: 'user',
    };
  }

  /** As the championships service sends it. */
  subscription(entry: Entry) {
    const {id, leader, roster, substitutes, coaches, registrationId} = entry;
    const face = this.faceOf(entry);
    const members = (this.world.teams.find(face.id)?.members_ids ?? roster).map(memberId => {
      const {nickname, avatar, games} = this.world.player(memberId);
      return {
        id: memberId,
        nickname,
        avatarUrl: avatar,
        skillLevel: games[this.tournament.seed.game]?.skill_level,
      };
    });
    return {
      id,
      leader,
      roster,
      substitutes,
      coaches,
      status: this.statusOf(entry),
      championship: {id: this.tournament.id},
      team: {...face, status: face.type === 'mix' ? 'TEMPORARY' : 'STABLE', members},
      screeningsCompleted: members
        .map(member => member.id)
        .filter(member => this.tournament.screening?.hasPassed(member)),
      ...(registrationId && {registration: {id: registrationId}}),
    };
  }

  /** As the sign-up service sends it. */
  registration(entry: Entry) {
    const roles = {
      ROSTER: entry.roster,
      SUBSTITUTE: entry.substitutes,
      COACH: entry.coaches,
      LEADER: [entry.leader],
      OWNER: [entry.leader],
    };
    const players = playersOf(entry).map(id => {
      const requirements = this.requirements(id);
      return {
        id,
        roles: Object.entries(roles).flatMap(([role, ids]) => (ids.includes(id) ? role : [])),
        status: requirements.every(({isMet}) => isMet) ? 'PLAYER_READY' : 'PLAYER_PENDING',
        requirements: requirements.map(({type, isMet}) => ({
          type,
          status: isMet ? 'MET' : 'UNMET',
        })),
      };
    });
    const awaitsCheckIn = this.tournament.seed.hasCheckIn && !entry.status;
    const ready = awaitsCheckIn ? 'READY' : 'COMPLETE';
    const status =
      entry.status === 'cancelled' ? 'CANCELLED' : this.isReady(entry) ? ready : 'PENDING';
    return {id: entry.registrationId, status, competition: {id: this.tournament.id}, players};
  }

  requireOpen(): void {
    if (!this.tournament.isOpen) throw new Refusal(400, 'comp_br47', 'Joining is closed');
  }

  requireSlot(): void {
    if (this.withReservedSlot >= this.tournament.seed.slots)
      throw new Refusal(400, 'comp_br28', 'The tournament is full');
  }

  requireEligible(playerId: string, own?: Entry): void {
    const {nickname} = this.world.player(playerId);
    const other = this.of(playerId);
    if (other && other.id !== own?.id)
      throw new Refusal(400, 'comp_br34', `${nickname} has joined already`, [nickname]);
    // A screening is only offered to who has joined.
    const unmet = this.requirements(playerId).find(
      ({type, isMet, mayWait}) =>
        !isMet && type !== 'SCREENING' && !(mayWait && own?.registrationId),
    );
    if (unmet)
      throw new Refusal(
        400,
        unmet.code,
        `${nickname} ${unmet.why ?? 'doesn’t meet the requirements'}`,
        unmet.parameters,
        [{nickname}],
      );
  }

  private requireSound(entry: Entry, members: string[]): void {
    const players = playersOf(entry);
    const {teamSize} = this.tournament.mode;
    if (
      entry.roster.length > teamSize ||
      (entry.roster.length < teamSize && !entry.registrationId)
    ) {
      throw new Refusal(400, 'comp_br61', `A team has ${teamSize} players`, [teamSize]);
    }
    const isSound =
      new Set(players).size === players.length &&
      players.includes(entry.leader) &&
      players.every(id => members.includes(id)) &&
      entry.substitutes.length <= MOST_SUBSTITUTES &&
      entry.coaches.length <= 1;
    if (!isSound) throw new Refusal(400, 'invalid_line_up', 'This is no line-up of the team');
    for (const id of players) this.requireEligible(id, entry);
  }

  private requireCaptain(entry: Entry, caller: Player): void {
    this.requireOpen();
    if (caller.id !== entry.leader) throw new Refusal(403, 'forbidden', 'Only for the captain');
  }

  private requirements(playerId: string) {
    return requirementsOf(this.tournament, this.world.player(playerId), this.world.now());
  }

  private serial(): number {
    return this.tournament.number * 0x10000 + ++this.made;
  }

  private make(teamId: string, roster: string[]): Entry {
    return {
      id: makeId(21, this.serial()),
      teamId,
      leader: roster[0] ?? '',
      roster,
      substitutes: [],
      coaches: [],
    };
  }

  private foundTeam(playerIds: string[]): string {
    const leader = this.world.player(playerIds[0] ?? '');
    const fields = {
      name: `team_${leader.nickname}`,
      game: this.tournament.seed.game,
      members_ids: [...playerIds],
    };
    return this.world.teams.create(leader, {...fields, status: 'TEMPORARY'}).guid;
  }

  private add(entry: Entry): Entry {
    this.all.push(entry);
    for (const id of playersOf(entry)) this.tell(entry, id, 'Created');
    this.tournament.tellParticipants();
    return entry;
  }

  private tell(entry: Entry, playerId: string, change: 'Created' | 'Updated'): void {
    if (change === 'Created') {
      // By whatever way in: nobody plays in two teams.
      this.tournament.queue?.leave(playerId);
      this.tellChat(playerId, true);
    }
    if (!this.world.logins.isSignedIn(playerId)) return;
    this.world.pushToPlayer(playerId, `championshipSubscription${change}`, {
      entity: this.subscription(entry),
    });
    if (!entry.registrationId) return;
    this.world.pushToPlayer(playerId, 'competition_registration_updated', {
      registration: this.registration(entry),
    });
  }

  private tellChat(playerId: string, isMember: boolean): void {
    this.world.chats.changeMembership(roomIds.championship(this.tournament.id), playerId, isMember);
  }

  private tellGone(entry: Entry, playerIds: string[]): void {
    for (const id of playerIds) {
      this.tellChat(id, false);
      this.tournament.screening?.revoke(id);
      this.world.pushToPlayer(id, 'championshipSubscriptionRemoved', {
        entity: {subscription: this.subscription(entry)},
      });
      // The team's sign-up stands on without a player who leaves it.
      const change = this.all.includes(entry) ? 'player_removed' : 'deleted';
      if (entry.registrationId)
        this.world.pushToPlayer(id, `competition_registration_${change}`, {
          id: entry.registrationId,
        });
    }
  }
}

function pick({leader, roster, substitutes, coaches}: Changes): Partial<LineUp> {
  return Object.fromEntries(
    Object.entries({leader, roster, substitutes, coaches}).filter(([, value]) => value),
  );
}
