/*
 * Keeps the line-ups that take part in one tournament and applies the rules for joining, changing
 * and leaving. `join`, `addPlayer` and `update` build a new or copied entry, check it with
 * `requireValid` and only then store it, so a rejected request leaves the stored entries as they
 * were. Stored objects are changed in place, and the affected players are notified afterwards,
 * which also keeps the chat room, the join queue and the screening progress in step. Unless an
 * entry has an explicit status, its state is computed on demand from its roster and the current
 * requirements.
 */
import {HttpError} from '../../http';
import {roomIds} from '../chatRooms';
import type {Player} from '../players';
import {getCrowdPlayer, getCrowdTeam, makeId, type StoryTeam} from '../story';
import type {World} from '../world';
import {getLineUpPlayerIds, type LineUp} from './lineUp';
import {getRequirements} from './requirements';
import type {Tournament} from './tournament';

/** A team or a single player that takes part in a tournament. */
export interface TournamentEntry extends LineUp {
  id: string;
  /**
   * For a solo entry in a one-player mode, this is the player's own ID, so no team is found for it
   * and `getProfile` falls back to the player.
   */
  teamId: string;
  /** Unset until the check-in or the first match. Before that, `getStatus` derives the status. */
  status?: 'checkedIn' | 'playing' | 'eliminated' | 'finished' | 'cancelled';
  /** Only set for easy join, where a team can join before it is complete. */
  registrationId?: string;
  /** The profile of a temporary team, kept for the results after the team is disbanded. */
  lastProfile?: EntryProfile;
}

/**
 * The `type` is `mix` for a temporary team, `premade` for any other existing team and `user` when
 * no team is found and no profile was saved.
 */
interface EntryProfile {
  id: string;
  name: string;
  avatar: string;
  type: 'mix' | 'premade' | 'user';
}

/**
 * `update` uses `teamId` to move the entry to another team. `join` gets the team separately, and
 * `pickLineUp` drops the field there.
 */
export type EntryChanges = Partial<LineUp> & {teamId?: string};

const MAX_SUBSTITUTES = 2;

/** The entries of one tournament, and the rules for changing them. */
export class TournamentEntries {
  /**
   * In joining order: `addEntry` appends and `leave` cuts out. `readonly` fixes only the
   * reference, so whoever holds the array sees later changes.
   */
  readonly allEntries: TournamentEntry[];
  /**
   * Shared by entry IDs and registration IDs, so an easy-join entry uses up two numbers.
   */
  private createdCount = 0;

  constructor(
    private readonly world: World,
    private readonly tournament: Tournament,
  ) {
    const {joined, teams = [], status} = tournament.seed;
    const {teamSize} = tournament.mode;
    // In one-player modes the player's ID doubles as the team ID, the same shape that `join`
    // creates for a player who joins alone.
    const getCrowdMembers = (i: number): Pick<StoryTeam, 'id' | 'memberIds'> =>
      teamSize > 1
        ? getCrowdTeam(i)
        : {id: getCrowdPlayer(i).id, memberIds: [getCrowdPlayer(i).id]};
    // The initial entries are stored directly, without the checks and notifications of `join`.
    this.allEntries = Array.from({length: joined}, (_, i) => {
      // Seeded teams come first and generated ones fill the rest. The tournament's number shifts
      // the choice: in tournament 3 without seeded teams, the entries start with generated team 3,
      // then 4, and so on.
      const {id, memberIds} = teams[i] ?? getCrowdMembers(i + tournament.number);
      const entry = this.createEntry(id, memberIds.slice(0, teamSize));
      entry.substitutes = teams[i] ? memberIds.slice(teamSize) : [];
      // Leaves every third entry unchecked: of the indexes 0 to 5, 0 and 3 get no status and the
      // other four are checked in.
      if (status === 'checkin' && i % 3) entry.status = 'checkedIn';
      return entry;
    });
  }

  /**
   * Looks at the whole line-up, so this also decides in `requireEligible` whether somebody has
   * joined already.
   */
  findByPlayer(playerId: string): TournamentEntry | undefined {
    return this.allEntries.find(entry => getLineUpPlayerIds(entry).includes(playerId));
  }

  /** Finds an entry by its own ID, its team's ID or its registration's ID. */
  find(id?: string): TournamentEntry | undefined {
    // The check for `id` matters: without it, a missing ID would match the first entry that has no
    // `registrationId`.
    return this.allEntries.find(
      entry => id && [entry.id, entry.teamId, entry.registrationId].includes(id),
    );
  }

  /**
   * With pre-registration, an entry takes up a slot only once it has a status, normally by
   * checking in. Otherwise it takes one as soon as it joins.
   */
  get reservedSlotCount(): number {
    if (!this.tournament.seed.hasPreRegistration) return this.allEntries.length;
    return this.allEntries.filter(({status}) => status).length;
  }

  /**
   * A `teamId` equal to the caller's own ID means joining alone. In that case, the line-up from
   * the request is ignored and the caller becomes the whole roster and the captain.
   */
  join(caller: Player, teamId: string, lineUp: EntryChanges = {}): TournamentEntry {
    const {seed, mode} = this.tournament;
    this.requireOpen();
    if (seed.joinQueue === 'only') throw new HttpError(400, 'comp_br47', 'Join by the queue');
    this.requireSlot();
    const isAlone = teamId === caller.id;
    const entry = this.createEntry(teamId, isAlone ? [caller.id] : (lineUp.roster ?? []));
    if (!isAlone) Object.assign(entry, pickLineUp(lineUp));
    if (!getLineUpPlayerIds(entry).includes(caller.id))
      throw new HttpError(403, 'forbidden', 'Not your team');
    // This has to precede `requireValid`, which accepts an incomplete roster only if the entry has
    // a registration ID.
    if (seed.isEasyJoin) entry.registrationId = makeId(22, this.getNextNumber());
    this.requireValid(entry, isAlone ? [caller.id] : this.world.teams.get(teamId).members_ids);
    // The temporary team is created after all checks, so a rejected request leaves no team behind.
    // Until then, the caller's own ID stands in as the team ID.
    if (isAlone && mode.teamSize > 1) entry.teamId = this.createTemporaryTeam([caller.id]);
    return this.addEntry(entry);
  }

  /** Adds an entry for players whom the join queue has put into a team. */
  joinAsTeam(playerIds: string[]): TournamentEntry {
    // The first player becomes the captain of both the team and the entry. The line-up isn't
    // validated here; `JoinQueue.join` checks each real player when they enter the queue.
    const entry = this.createEntry(this.createTemporaryTeam(playerIds), playerIds);
    if (this.tournament.seed.isEasyJoin) entry.registrationId = makeId(22, this.getNextNumber());
    return this.addEntry(entry);
  }

  /** Adds an invited player to the roster or, if that is full, as a substitute. */
  addPlayer(entry: TournamentEntry, player: Player): void {
    // Adding a player twice is harmless and succeeds even after joining has closed.
    if (getLineUpPlayerIds(entry).includes(player.id)) return;
    this.requireOpen();
    // With a team size of 5, the fifth player still goes to the roster. The sixth and seventh
    // become substitutes, and the eighth is refused.
    const list = entry.roster.length < this.tournament.mode.teamSize ? 'roster' : 'substitutes';
    if (list === 'substitutes' && entry.substitutes.length >= MAX_SUBSTITUTES) {
      throw new HttpError(400, 'invitations_br5', 'This team is full');
    }
    const team = this.world.teams.get(entry.teamId);
    // A copy with a new array is needed, because `updateEntry` finds out who is new by comparing
    // the stored entry with the changes.
    const newEntry = {...entry, [list]: [...entry[list], player.id]};
    // The player isn't a member of the team yet, so their ID is added by hand. They join the team
    // only if the line-up is valid.
    this.requireValid(newEntry, [...team.members_ids, player.id]);
    this.world.teams.addMember(team, player);
    this.updateEntry(entry, newEntry);
  }

  update(entry: TournamentEntry, caller: Player, changes: EntryChanges): void {
    this.requireCaptain(entry, caller);
    // Fields that the request omits keep their current values. The copy also keeps the entry's ID,
    // by which `requireEligible` recognizes players who are already in this entry.
    const newEntry = {...entry, ...pickLineUp(changes), teamId: changes.teamId ?? entry.teamId};
    // A request with substitutes contains the whole line-up, so remove coaches that it omits.
    if (changes.substitutes && !changes.coaches) newEntry.coaches = [];
    const isOtherTeam = newEntry.teamId !== entry.teamId;
    const {teams} = this.world;
    // Looked up now, because `updateEntry` overwrites `entry.teamId` and the old team would be out
    // of reach afterwards.
    const previousTeam = teams.find(entry.teamId);
    const team = isOtherTeam ? teams.get(newEntry.teamId) : previousTeam;
    // There is no team for a solo player.
    const members = team?.members_ids ?? [entry.leader];
    if (isOtherTeam) {
      // The entry has changed to another team. Keep only the players who are members of that team.
      for (const list of ['roster', 'substitutes', 'coaches'] as const) {
        newEntry[list] = changes[list] ?? entry[list].filter(id => members.includes(id));
      }
    }
    // After a change of team, the captain must be a member of the new team as well, so the request
    // has to name another captain if the current one isn't.
    this.requireValid(newEntry, members);
    this.updateEntry(entry, newEntry);
    // `entry.teamId` is the new ID by now, so this is true only if the entry has really moved away
    // from a temporary team.
    if (previousTeam?.status === 'TEMPORARY' && previousTeam.guid !== entry.teamId)
      teams.disband(previousTeam);
  }

  /**
   * The captain check includes `requireOpen`, so the tournament has to count as open as well as
   * being in its check-in phase.
   */
  checkIn(entry: TournamentEntry, caller: Player): void {
    this.requireCaptain(entry, caller);
    if (this.tournament.status !== 'checkin')
      throw new HttpError(400, 'comp_br47', 'The check-in is not open');
    if (!this.isReady(entry))
      throw new HttpError(400, 'comp_br61', 'The team is not ready', [
        this.tournament.mode.teamSize,
      ]);
    // Only an entry without a status needs a free slot here. One that has a status is already
    // counted and would otherwise block itself in a full tournament.
    if (this.tournament.seed.hasPreRegistration && !entry.status) this.requireSlot();
    this.updateEntry(entry, {status: 'checkedIn'});
    this.tournament.emitParticipants();
  }

  leave(entry: TournamentEntry, caller: Player): void {
    this.requireCaptain(entry, caller);
    // The entry must be removed before the players are notified, because `notifyRemovedPlayers`
    // reports `deleted` only if it is no longer in the list. It has to be a stored entry:
    // `indexOf` gives -1 for any other, and `splice` would then remove the last one.
    this.allEntries.splice(this.allEntries.indexOf(entry), 1);
    this.notifyRemovedPlayers(entry, getLineUpPlayerIds(entry));
    const team = this.world.teams.find(entry.teamId);
    // The team is disbanded after the notifications, since these still include its name and
    // members.
    if (team?.status === 'TEMPORARY') this.world.teams.disband(team);
    this.tournament.emitParticipants();
  }

  /**
   * Players may remove themselves while the tournament is open; removing anybody else takes the
   * captain. The result isn't validated, so a roster of 5 can shrink to 4, and `isReady` is then
   * false until somebody fills the place.
   */
  removePlayer(entry: TournamentEntry, caller: Player, playerId: string): void {
    if (playerId === caller.id) this.requireOpen();
    else this.requireCaptain(entry, caller);
    if (playerId === entry.leader)
      throw new HttpError(400, 'leader_cannot_leave', 'Make somebody else the captain first');
    const removeId = (ids: string[]) => ids.filter(id => id !== playerId);
    const {roster, substitutes, coaches} = entry;
    this.updateEntry(entry, {
      roster: removeId(roster),
      substitutes: removeId(substitutes),
      coaches: removeId(coaches),
    });
    const team = this.world.teams.find(entry.teamId);
    // The leader of the temporary team can differ from the entry's captain once the captain has
    // changed. That leader stays in the team even when removed from the line-up.
    if (team?.status === 'TEMPORARY' && team.leader !== playerId)
      this.world.teams.remove(team, playerId);
  }

  /** Changes an entry and notifies the players who were added to it, kept or removed. */
  updateEntry(entry: TournamentEntry, changes: Partial<TournamentEntry> = {}): void {
    // Must be read before `Object.assign`, which changes the entry in place. If the players go
    // from a and b to b and c, a is told of the removal, b gets `Updated` and c gets `Created`.
    const previousPlayerIds = getLineUpPlayerIds(entry);
    Object.assign(entry, changes);
    const playerIds = getLineUpPlayerIds(entry);
    this.notifyRemovedPlayers(
      entry,
      previousPlayerIds.filter(id => !playerIds.includes(id)),
    );
    for (const id of playerIds)
      this.notifyPlayer(entry, id, previousPlayerIds.includes(id) ? 'Updated' : 'Created');
  }

  /**
   * The roster must be exactly full; substitutes and coaches don't count. Requirements are checked
   * again only for easy join, where players may enter with some of them pending.
   */
  isReady(entry: TournamentEntry): boolean {
    if (entry.roster.length !== this.tournament.mode.teamSize) return false;
    return (
      !entry.registrationId ||
      entry.roster.every(id => this.getRequirements(id).every(({isMet}) => isMet))
    );
  }

  getStatus(entry: TournamentEntry): string {
    if (entry.status) return entry.status;
    if (this.tournament.seed.hasPreRegistration)
      return this.isReady(entry) ? 'registered' : 'preRegistered';
    return this.isReady(entry) ? 'joined' : 'preJoined';
  }

  /** Disbands the teams that were created only for this tournament. */
  disbandTemporaryTeams(): void {
    for (const entry of this.allEntries) {
      const team = this.world.teams.find(entry.teamId);
      if (team?.status !== 'TEMPORARY') continue;
      entry.lastProfile = this.getProfile(entry);
      this.world.teams.disband(team);
    }
  }

  /** Returns the name and picture of the entry's team, or of the player if there is no team. */
  getProfile({teamId, lastProfile}: TournamentEntry): EntryProfile {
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
    if (lastProfile) return lastProfile;
    const player = this.world.findPlayer(teamId);
    return {
      id: teamId,
      name: player?.nickname ?? 'Disbanded team',
      avatar: player?.avatar ?? '',
      type: 'user',
    };
  }

  /** Converts an entry to the championship service's format. */
  toSubscription(entry: TournamentEntry) {
    const {id, leader, roster, substitutes, coaches, registrationId} = entry;
    const profile = this.getProfile(entry);
    // Lists all members of the team, who can be more than the line-up. Without a team, the roster
    // is used.
    const members = (this.world.teams.find(profile.id)?.members_ids ?? roster).map(memberId => {
      const {nickname, avatar, games} = this.world.getPlayer(memberId);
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
      status: this.getStatus(entry),
      championship: {id: this.tournament.id},
      team: {...profile, status: profile.type === 'mix' ? 'TEMPORARY' : 'STABLE', members},
      screeningsCompleted: members
        .map(member => member.id)
        .filter(member => this.tournament.screening?.hasPassed(member)),
      ...(registrationId && {registration: {id: registrationId}}),
    };
  }

  /** Converts an entry to the sign-up service's format. */
  toRegistration(entry: TournamentEntry) {
    // One player can have several roles: a captain who is also in the roster gets `ROSTER`,
    // `LEADER` and `OWNER`.
    const roles = {
      ROSTER: entry.roster,
      SUBSTITUTE: entry.substitutes,
      COACH: entry.coaches,
      LEADER: [entry.leader],
      OWNER: [entry.leader],
    };
    const players = getLineUpPlayerIds(entry).map(id => {
      const requirements = this.getRequirements(id);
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
    return {
      id: entry.registrationId,
      status: this.getRegistrationStatus(entry),
      competition: {id: this.tournament.id},
      players,
    };
  }

  requireOpen(): void {
    if (!this.tournament.isOpen) throw new HttpError(400, 'comp_br47', 'Joining is closed');
  }

  requireSlot(): void {
    // With 16 slots, the sixteenth entry still fits because 15 are reserved at that point; the
    // next one is refused.
    if (this.reservedSlotCount >= this.tournament.seed.slots)
      throw new HttpError(400, 'comp_br28', 'The tournament is full');
  }

  /**
   * Without `ownEntry`, any existing entry of the player is a conflict. With it, the player's
   * place in that same entry is accepted, which `update` needs for players it keeps.
   */
  requireEligible(playerId: string, ownEntry?: TournamentEntry): void {
    const {nickname} = this.world.getPlayer(playerId);
    const otherEntry = this.findByPlayer(playerId);
    if (otherEntry && otherEntry.id !== ownEntry?.id)
      throw new HttpError(400, 'comp_br34', `${nickname} has joined already`, [nickname]);
    // Don't require the screening here, because players can complete it only after joining.
    const unmetRequirement = this.getRequirements(playerId).find(
      ({type, isMet, canBePending}) =>
        !isMet && type !== 'SCREENING' && !(canBePending && ownEntry?.registrationId),
    );
    if (unmetRequirement)
      throw new HttpError(
        400,
        unmetRequirement.code,
        `${nickname} ${unmetRequirement.reason ?? 'doesn’t meet the requirements'}`,
        unmetRequirement.parameters,
        [{nickname}],
      );
  }

  private getRegistrationStatus(entry: TournamentEntry): string {
    if (entry.status === 'cancelled') return 'CANCELLED';
    if (!this.isReady(entry)) return 'PENDING';
    // Without a check-in, a ready entry is `COMPLETE` at once. With one, it stays `READY` until it
    // gets a status.
    const isWaitingForCheckIn = this.tournament.seed.hasCheckIn && !entry.status;
    return isWaitingForCheckIn ? 'READY' : 'COMPLETE';
  }

  /**
   * Rosters that are too long always fail, while short ones pass for easy join. With a team size
   * of 5, a roster of 4 needs a registration ID and a roster of 6 is refused either way.
   */
  private requireValid(entry: TournamentEntry, members: string[]): void {
    const players = getLineUpPlayerIds(entry);
    const {teamSize} = this.tournament.mode;
    if (
      entry.roster.length > teamSize ||
      (entry.roster.length < teamSize && !entry.registrationId)
    ) {
      throw new HttpError(400, 'comp_br61', `A team has ${teamSize} players`, [teamSize]);
    }
    const isValid =
      new Set(players).size === players.length &&
      players.includes(entry.leader) &&
      players.every(id => members.includes(id)) &&
      entry.substitutes.length <= MAX_SUBSTITUTES &&
      entry.coaches.length <= 1;
    if (!isValid) throw new HttpError(400, 'invalid_line_up', 'This is no line-up of the team');
    // Runs last, so that errors about single players appear only once the line-up itself is sound.
    for (const id of players) this.requireEligible(id, entry);
  }

  /**
   * Checks the opening first, so after joining has closed even the captain gets the error for a
   * closed tournament.
   */
  private requireCaptain(entry: TournamentEntry, caller: Player): void {
    this.requireOpen();
    if (caller.id !== entry.leader) throw new HttpError(403, 'forbidden', 'Only for the captain');
  }

  /**
   * Evaluated anew on each call with the current time, so the same player can pass at one moment
   * and fail at another.
   */
  private getRequirements(playerId: string) {
    return getRequirements(this.tournament, this.world.getPlayer(playerId), this.world.now());
  }

  private getNextNumber(): number {
    // Each tournament has its own range of 65,536 numbers. Tournament 2 starts at 2 * 65,536 + 1 =
    // 131,073, and ranges don't overlap while fewer numbers than that are used.
    return this.tournament.number * 0x10000 + ++this.createdCount;
  }

  /**
   * Only builds the object; it becomes part of the tournament in `addEntry`. The captain is the
   * first of the roster unless the caller overrides it.
   */
  private createEntry(teamId: string, roster: string[]): TournamentEntry {
    return {
      id: makeId(21, this.getNextNumber()),
      teamId,
      leader: roster[0] ?? '',
      roster,
      substitutes: [],
      coaches: [],
    };
  }

  private createTemporaryTeam(playerIds: string[]): string {
    const leader = this.world.getPlayer(playerIds[0] ?? '');
    const fields = {
      name: `team_${leader.nickname}`,
      game: this.tournament.seed.game,
      members_ids: [...playerIds],
    };
    return this.world.teams.create(leader, {...fields, status: 'TEMPORARY'}).guid;
  }

  private addEntry(entry: TournamentEntry): TournamentEntry {
    // Stored before the notifications, so that whatever they trigger already finds the players in
    // this entry.
    this.allEntries.push(entry);
    for (const id of getLineUpPlayerIds(entry)) this.notifyPlayer(entry, id, 'Created');
    this.tournament.emitParticipants();
    return entry;
  }

  private notifyPlayer(
    entry: TournamentEntry,
    playerId: string,
    change: 'Created' | 'Updated',
  ): void {
    if (change === 'Created') {
      // The player has a team now, so the queue must not put them into another one.
      this.tournament.queue?.leave(playerId);
      this.updateChatMembership(playerId, true);
    }
    // The queue and the chat room are updated for everybody, but the messages are built only for
    // players who are signed in.
    if (!this.world.logins.isSignedIn(playerId)) return;
    this.world.emitToPlayer(playerId, `championshipSubscription${change}`, {
      entity: this.toSubscription(entry),
    });
    if (!entry.registrationId) return;
    this.world.emitToPlayer(playerId, 'competition_registration_updated', {
      registration: this.toRegistration(entry),
    });
  }

  private updateChatMembership(playerId: string, isMember: boolean): void {
    this.world.chats.changeMembership(roomIds.championship(this.tournament.id), playerId, isMember);
  }

  /**
   * Callers change the entry or the list first, since both the message and the choice of event
   * depend on the state after the removal.
   */
  private notifyRemovedPlayers(entry: TournamentEntry, playerIds: string[]): void {
    for (const id of playerIds) {
      this.updateChatMembership(id, false);
      this.tournament.screening?.removeProgress(id);
      this.world.emitToPlayer(id, 'championshipSubscriptionRemoved', {
        entity: {subscription: this.toSubscription(entry)},
      });
      // If the entry still exists, only this player was removed from its registration.
      const change = this.allEntries.includes(entry) ? 'player_removed' : 'deleted';
      if (entry.registrationId)
        this.world.emitToPlayer(id, `competition_registration_${change}`, {
          id: entry.registrationId,
        });
    }
  }
}

function pickLineUp({leader, roster, substitutes, coaches}: EntryChanges): Partial<LineUp> {
  // Dropping missing fields keeps `Object.assign` and the spread in `update` from overwriting
  // current values with `undefined`. An empty array is truthy and stays, so a request can clear a
  // list.
  return Object.fromEntries(
    Object.entries({leader, roster, substitutes, coaches}).filter(([, value]) => value),
  );
}
