/*
 * Groups single players into proposed teams in timed waves and turns each accepted proposal into a
 * tournament entry. A player waits in `entriesByPlayer` until a wave links them to a proposal,
 * which ends by full acceptance, a decline or a timeout, all through `closeProposal`. After a
 * failed proposal, players who didn't decline or miss the deadline wait for the next wave. Waves
 * don't repeat by themselves: a join or a closed proposal that leaves somebody waiting plans the
 * next one.
 */
import {HttpError} from '../../http';
import {CROWD_SIZE, getCrowdIds, makeId} from '../story';
import type {World} from '../world';
import type {Tournament} from './tournament';

interface JoinQueueEntry {
  id: string;
  championshipId: string;
  users: string[];
  /**
   * `null` while the player waits for a wave; otherwise the ID of the open proposal.
   */
  queueMatchId: string | null;
}

interface TeamProposal {
  id: string;
  championshipId: string;
  championshipName: string;
  /** `null` means that the player hasn't responded yet. */
  usersResponse: Record<string, boolean | null>;
  /**
   * A time in ms, not a duration: the moment at which missing answers count as declined.
   */
  queueMatchTimeOut: number;
  matchAccepted: boolean;
}

/** Forms teams of players who join a tournament alone. Generated players fill the other places. */
export class JoinQueue {
  /** Delays in ms. Tests change them. */
  readonly delays = {wave: 15_000, answer: 30_000, accept: 1500};
  private readonly entriesByPlayer = new Map<string, JoinQueueEntry>();
  private readonly proposals = new Map<string, TeamProposal>();
  /**
   * The time of the planned wave in ms, or 0 if none is planned.
   */
  private nextWave = 0;
  /**
   * Counts queue entries and proposals together, so their IDs can't collide. `proposeTeam` also
   * uses it to vary the generated players.
   */
  private createdCount = 0;

  constructor(
    private readonly world: World,
    private readonly tournament: Tournament,
  ) {}

  get record() {
    // Without a planned wave, this shows when one would take place if somebody joined now. That
    // time moves on with each read.
    const nextWaveTime =
      this.nextWave > this.world.now() ? this.nextWave : this.world.now() + this.delays.wave;
    return {
      championshipId: this.tournament.id,
      queueOpen: this.tournament.isOpen,
      nextMatchingWave: new Date(nextWaveTime).toISOString(),
    };
  }

  getEntry(playerId: string): JoinQueueEntry | undefined {
    return this.entriesByPlayer.get(playerId);
  }

  getProposal(id: string, playerId: string): TeamProposal {
    const proposal = this.proposals.get(id);
    // A player who isn't part of the proposal gets the same error as for an unknown ID.
    if (!proposal || !(playerId in proposal.usersResponse))
      throw new HttpError(404, 'queue_match_not_found', 'No such proposal');
    return proposal;
  }

  join(playerId: string): JoinQueueEntry {
    const {entries, id} = this.tournament;
    entries.requireOpen();
    entries.requireSlot();
    entries.requireEligible(playerId);
    // Joining again keeps the existing entry, including its link to an open proposal.
    const entry = this.entriesByPlayer.get(playerId) ?? {
      id: this.makeId(),
      championshipId: id,
      users: [playerId],
      queueMatchId: null,
    };
    this.entriesByPlayer.set(playerId, entry);
    this.world.emitToPlayer(playerId, 'championshipQueueJoined', {entity: entry});
    this.scheduleWave();
    return entry;
  }

  leave(playerId: string): void {
    const entry = this.entriesByPlayer.get(playerId);
    if (!entry) return;
    // Leaving during a proposal declines it for the whole team. This has to come before the
    // deletion below, which covers players without a proposal.
    if (entry.queueMatchId) this.closeProposal(entry.queueMatchId, [playerId]);
    this.entriesByPlayer.delete(playerId);
    this.world.emitToPlayer(playerId, 'championshipQueueLeft', {entity: entry});
  }

  /** Called when the tournament's status changes. Empties the queue if joining is closed. */
  handleStatusChange(): void {
    // The keys are copied first, since `leave` deletes from the map during the loop.
    if (!this.tournament.isOpen) for (const id of [...this.entriesByPlayer.keys()]) this.leave(id);
    this.emitStatus();
  }

  /** Proposes a team to every player in the queue who doesn't have a proposal yet. */
  proposeTeams(): void {
    const waitingEntries = [...this.entriesByPlayer.values()].filter(entry => !entry.queueMatchId);
    // Teams form in joining order. With a team size of 5 and 7 waiting players, the first five get
    // one proposal, and the other two get a second with up to three generated players.
    while (waitingEntries.length > 0)
      this.proposeTeam(waitingEntries.splice(0, this.tournament.mode.teamSize));
  }

  accept(id: string, playerId: string): void {
    const proposal = this.getProposal(id, playerId);
    proposal.usersResponse[playerId] = true;
    // The reply is announced before the proposal can close, so the players see the last acceptance
    // before the result.
    this.emitProposal(proposal, 'UserReplied');
    if (Object.values(proposal.usersResponse).every(Boolean)) this.closeProposal(id, []);
  }

  /** Makes the other players of a proposed team respond at once: all accept, or one declines. */
  answerForOthers(playerId: string, isAccepted: boolean): void {
    const {id, usersResponse} = this.getProposal(
      this.entriesByPlayer.get(playerId)?.queueMatchId ?? '',
      playerId,
    );
    const others = Object.keys(usersResponse).filter(member => member !== playerId);
    // The last of the others is the one who declines. For acceptance, players who have accepted
    // already are skipped, so `accept` isn't called again once the last answer has closed the
    // proposal.
    if (!isAccepted) this.closeProposal(id, others.slice(-1));
    else for (const other of others) if (!usersResponse[other]) this.accept(id, other);
  }

  /** Proposes a team of these players, filled up with generated ones, who accept one by one. */
  private proposeTeam(waitingEntries: JoinQueueEntry[]): void {
    const {mode, entries, id: championshipId, seed} = this.tournament;
    const id = this.makeId();
    const generatedIds = getCrowdIds(
      mode.teamSize - waitingEntries.length,
      CROWD_SIZE - this.createdCount * mode.teamSize,
    ).filter(playerId => !entries.findByPlayer(playerId));
    // Waiting players come before generated ones, because `joinAsTeam` makes the first player the
    // captain.
    const members = [...waitingEntries.flatMap(({users}) => users), ...generatedIds];
    const proposal: TeamProposal = {
      id,
      championshipId,
      championshipName: seed.name,
      matchAccepted: false,
      usersResponse: Object.fromEntries(members.map(member => [member, null])),
      queueMatchTimeOut: this.world.now() + this.delays.answer,
    };
    this.proposals.set(id, proposal);
    for (const entry of waitingEntries) entry.queueMatchId = id;
    this.emitProposal(proposal, 'Proposed');
    // This timer isn't cancelled when the proposal closes early. It then does nothing, because
    // `closeProposal` ignores an ID that is no longer stored.
    this.world.setTimer(this.delays.answer, () => {
      const missingIds = members.filter(member => !proposal.usersResponse[member]);
      this.closeProposal(id, missingIds);
    });
    for (const [i, playerId] of generatedIds.entries()) {
      // With the default delay, the generated players accept after 1.5 s, 3 s, 4.5 s and so on.
      this.world.setTimer(this.delays.accept * (i + 1), () => {
        // Somebody may have declined in the meantime, and `accept` would throw for a closed
        // proposal.
        if (this.proposals.has(id)) this.accept(id, playerId);
      });
    }
  }

  private closeProposal(id: string, declinedIds: string[]): void {
    const proposal = this.proposals.get(id);
    if (!proposal) return;
    // Removed first, so that a proposal closes only once, even if a later step or timer tries
    // again.
    this.proposals.delete(id);
    const members = Object.keys(proposal.usersResponse);
    // An empty list of declined players means that everybody accepted.
    proposal.matchAccepted = declinedIds.length === 0;
    for (const member of declinedIds) proposal.usersResponse[member] = false;
    for (const member of members) {
      // Generated players have no queue entry, so there is nothing to reset for them.
      const entry = this.entriesByPlayer.get(member);
      if (entry) entry.queueMatchId = null;
      if (proposal.matchAccepted || declinedIds.includes(member))
        this.entriesByPlayer.delete(member);
    }
    // By now the members are out of the queue, so the `leave` call that `joinAsTeam` triggers for
    // each of them returns early and sends no event about leaving.
    if (proposal.matchAccepted) this.tournament.entries.joinAsTeam(members);
    this.emitProposal(proposal, 'Replied');
    if (this.entriesByPlayer.size > 0) this.scheduleWave();
  }

  private scheduleWave(): void {
    // At most one wave is planned at a time, so players who join during the delay share it.
    if (this.nextWave > this.world.now()) return;
    this.nextWave = this.world.now() + this.delays.wave;
    this.world.setTimer(this.delays.wave, () => {
      // Cleared before the proposals are made, so that anything that closes from now on can plan a
      // new wave.
      this.nextWave = 0;
      this.proposeTeams();
    });
    this.emitStatus();
  }

  private makeId(): string {
    return makeId(24, this.tournament.number * 0x10000 + ++this.createdCount);
  }

  private emitStatus(): void {
    this.world.emit(`championship-${this.tournament.id}-queue`, 'championshipQueueStatusUpdate', {
      entity: this.record,
    });
  }

  private emitProposal(entity: TeamProposal, eventSuffix: string): void {
    for (const id of Object.keys(entity.usersResponse))
      this.world.emitToPlayer(id, `championshipQueueMatch${eventSuffix}`, {entity});
  }
}
