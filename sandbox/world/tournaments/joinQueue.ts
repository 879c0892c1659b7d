import {Refusal} from '../../http';
import {CROWD_SIZE, crowdIds, makeId} from '../story';
import type {World} from '../world';
import type {Tournament} from './tournament';

interface Place {
  id: string;
  championshipId: string;
  users: string[];
  queueMatchId: string | null;
}

interface Proposal {
  id: string;
  championshipId: string;
  championshipName: string;
  /** Null has yet to answer. */
  usersResponse: Record<string, boolean | null>;
  queueMatchTimeOut: number;
  matchAccepted: boolean;
}

/** Makes teams of players who come alone. The crowd fills them up. */
export class JoinQueue {
  /** How long things take, in ms. Tests change it. */
  readonly pace = {wave: 15_000, answer: 30_000, accept: 1500};
  private readonly places = new Map<string, Place>();
  private readonly proposals = new Map<string, Proposal>();
  private nextWave = 0;
  private made = 0;

  constructor(
    private readonly world: World,
    private readonly tournament: Tournament,
  ) {}

  get record() {
    const wave =
      this.nextWave > this.world.now() ? this.nextWave : this.world.now() + this.pace.wave;
    return {
      championshipId: this.tournament.id,
      queueOpen: this.tournament.isOpen,
      nextMatchingWave: new Date(wave).toISOString(),
    };
  }

  placeOf(playerId: string): Place | undefined {
    return this.places.get(playerId);
  }

  proposal(id: string, playerId: string): Proposal {
    const proposal = this.proposals.get(id);
    if (!proposal || !(playerId in proposal.usersResponse))
      throw new Refusal(404, 'queue_match_not_found', 'No such proposal');
    return proposal;
  }

  join(playerId: string): Place {
    const {entries, id} = this.tournament;
    entries.requireOpen();
    entries.requireSlot();
    entries.requireEligible(playerId);
    const place = this.places.get(playerId) ?? {
      id: this.makeId(),
      championshipId: id,
      users: [playerId],
      queueMatchId: null,
    };
    this.places.set(playerId, place);
    this.world.pushToPlayer(playerId, 'championshipQueueJoined', {entity: place});
    this.awaitWave();
    return place;
  }

  leave(playerId: string): void {
    const place = this.places.get(playerId);
    if (!place) return;
    if (place.queueMatchId) this.settle(place.queueMatchId, [playerId]);
    this.places.delete(playerId);
    this.world.pushToPlayer(playerId, 'championshipQueueLeft', {entity: place});
  }

  /** Tells that the queue has opened or closed. */
  follow(): void {
    if (!this.tournament.isOpen) for (const id of [...this.places.keys()]) this.leave(id);
    this.tellStatus();
  }

  /** Proposes a team to everybody who waits. */
  wave(): void {
    const {mode, entries, id: championshipId, seed} = this.tournament;
    const waiting = [...this.places].filter(([, place]) => !place.queueMatchId);
    while (waiting.length > 0) {
      const own = waiting.splice(0, mode.teamSize);
      const id = this.makeId();
      const fillers = crowdIds(
        mode.teamSize - own.length,
        CROWD_SIZE - this.made * mode.teamSize,
      ).filter(filler => !entries.of(filler));
      const members = [...own.map(([playerId]) => playerId), ...fillers];
      const proposal: Proposal = {
        id,
        championshipId,
        championshipName: seed.name,
        matchAccepted: false,
        usersResponse: Object.fromEntries(members.map(member => [member, null])),
        queueMatchTimeOut: this.world.now() + this.pace.answer,
      };
      this.proposals.set(id, proposal);
      for (const [, place] of own) place.queueMatchId = id;
      this.tell(proposal, 'Proposed');
      this.world.after(this.pace.answer, () =>
        this.settle(
          id,
          members.filter(member => !proposal.usersResponse[member]),
        ),
      );
      for (const [i, filler] of fillers.entries()) {
        this.world.after(
          this.pace.accept * (i + 1),
          () => this.proposals.has(id) && this.accept(id, filler),
        );
      }
    }
  }

  accept(id: string, playerId: string): void {
    const proposal = this.proposal(id, playerId);
    proposal.usersResponse[playerId] = true;
    this.tell(proposal, 'UserReplied');
    if (Object.values(proposal.usersResponse).every(Boolean)) this.settle(id, []);
  }

  /** The others of a player's proposal answer at once: all accept, or one doesn't. */
  answerForOthers(playerId: string, doAccept: boolean): void {
    const {id, usersResponse} = this.proposal(
      this.places.get(playerId)?.queueMatchId ?? '',
      playerId,
    );
    const others = Object.keys(usersResponse).filter(member => member !== playerId);
    if (!doAccept) this.settle(id, others.slice(-1));
    else for (const other of others) if (!usersResponse[other]) this.accept(id, other);
  }

  private settle(id: string, declined: string[]): void {
    const proposal = this.proposals.get(id);
    if (!proposal) return;
    this.proposals.delete(id);
    const members = Object.keys(proposal.usersResponse);
    proposal.matchAccepted = declined.length === 0;
    for (const member of declined) proposal.usersResponse[member] = false;
    for (const member of members) {
      const place = this.places.get(member);
      if (place) place.queueMatchId = null;
      if (proposal.matchAccepted || declined.includes(member)) this.places.delete(member);
    }
    if (proposal.matchAccepted) this.tournament.entries.joinTogether(members);
    this.tell(proposal, 'Replied');
    if (this.places.size > 0) this.awaitWave();
  }

  private awaitWave(): void {
    if (this.nextWave > this.world.now()) return;
    this.nextWave = this.world.now() + this.pace.wave;
    this.world.after(this.pace.wave, () => {
      this.nextWave = 0;
      this.wave();
    });
    this.tellStatus();
  }

  private makeId(): string {
    return makeId(24, this.tournament.number * 0x10000 + ++this.made);
  }

  private tellStatus(): void {
    this.world.push(`championship-${this.tournament.id}-queue`, 'championshipQueueStatusUpdate', {
      entity: this.record,
    });
  }

  private tell(entity: Proposal, what: string): void {
    for (const id of Object.keys(entity.usersResponse))
      this.world.pushToPlayer(id, `championshipQueueMatch${what}`, {entity});
  }
}
