import {makeId} from '../story';
import type {World} from '../world';
import type {Entry} from './entries';
import {type Pairing, run} from './formats';
import {playersOf} from './lineUp';
import {MINUTE} from './seeds';
import type {Tournament} from './tournament';

export interface Bout extends Pairing<Entry> {
  /** Of its match. A bye has none. */
  id?: string;
  /** Where it stands in its round, from 1. */
  placement: number;
  isOver: boolean;
}

interface Placed {
  left: number;
  right: number;
  entries: Entry[];
}

export const ROUND_MS = 45 * MINUTE;

/** The same number at every start, and no order that shows. */
export const luck = (seed: number, below: number): number =>
  (Math.imul(seed ^ (seed >>> 3), 0x9e3779b1) >>> 9) % below;

/** A tournament from its first match to its last. Each is a match of the match service. */
export class Play {
  readonly bouts: Bout[] = [];
  /** The best first. */
  readonly placed: Placed[] = [];
  /** What is being played now; nothing when all is over. */
  current: Bout[] = [];
  private readonly rounds: ReturnType<typeof run<Entry>>;
  private turn = 0;

  /** So many rounds were played before anybody looked. */
  constructor(
    private readonly world: World,
    private readonly tournament: Tournament,
    readonly entrants: Entry[],
    private readonly past: number,
  ) {
    this.rounds = run(tournament.seed.type, entrants, out => this.place(out));
  }

  next(): void {
    const {value: pairings, done} = this.rounds.next();
    if (done) {
      this.current = [];
      this.tournament.enter('finished');
      return;
    }
    const isPast = this.turn < this.past;
    const at = Math.min(this.tournament.start + this.turn++ * ROUND_MS, this.world.now());
    this.current = pairings.map(pairing => this.schedule(pairing, pairings, at));
    if (isPast) {
      this.finishRound(at + ROUND_MS - 5 * MINUTE);
      return;
    }
    this.tournament.tellUpdate();
    for (const [i, {id, sides}] of this.current.entries()) {
      if (id) this.world.matches.announce(id);
      // Nobody is dragged into a match: a person's own waits until they ask for it.
      const waits = sides
        .flatMap(playersOf)
        .some(
          player => player === this.world.demoPlayer.id || this.world.logins.isSignedIn(player),
        );
      if (id && !waits) this.world.matches.begin(id, {play: (3 + luck(i, 12)) * MINUTE});
    }
  }

  finishRound(at?: number): void {
    for (const {id} of this.current) if (id) this.world.matches.finish(id, at);
  }

  /** As the results service sends them. Places that are still played for have no name. */
  results() {
    const open = (this.placed[0]?.left ?? this.entrants.length + 1) - 1;
    const undecided = Array.from({length: open}, (_, i) => ({
      bounds: {left: i + 1, right: i + 1},
      placements: [{id: '', type: 'team', name: null, avatar: ''}],
    }));
    return [...undecided, ...this.placed.map(group => this.groupOf(group))];
  }

  /** An admin has found that the first two were the other way round. */
  correct(): boolean {
    const [first, second] = this.placed;
    if (first?.left !== 1 || !second) return false;
    [first.entries, second.entries] = [second.entries, first.entries];
    this.tellResults([first, second]);
    return true;
  }

  private schedule(pairing: Pairing<Entry>, all: Pairing<Entry>[], at: number): Bout {
    const {group, round, sides} = pairing;
    const placement = all.filter(other => other.group === group).indexOf(pairing) + 1;
    const bout: Bout = Object.assign(pairing, {placement, isOver: sides.length < 2});
    const number = this.tournament.number * 0x10000 + this.bouts.push(bout);
    if (bout.isOver) return bout;

    const {mode, entries, seed} = this.tournament;
    // The named teams go far, so that there is something to show of them.
    const form = (side: Entry, i: number) =>
      luck(number * 16 + i, 100) + (seed.teams?.some(({id}) => id === side.teamId) ? 60 : 0);
    const order = sides
      .map((side, i) => ({side, form: form(side, i)}))
      .sort((a, b) => b.form - a.form)
      .map(({side}) => side);
    const scoreAt = (position: number) =>
      sides.length > 2 ? 3 * (sides.length - position) : position ? luck(number, 12) : 13;
    bout.id = makeId(20, number);
    this.world.matches.schedule({
      id: bout.id,
      mode,
      teams: sides.map(side => ({
        ...entries.faceOf(side),
        leader: side.leader,
        roster: side.roster,
        substitutes: side.substitutes,
      })),
      scores: sides.map(side => scoreAt(order.indexOf(side))),
      fields: {
        entity: {id: seed.id, type: 'championship'},
        entityCustom: {group, round, bracketPlacement: placement},
        region: seed.region,
        organizerId: seed.organizerId,
        schedule: new Date(at).toISOString(),
      },
      onFinished: () => {
        Object.assign(bout, {sides: order, isOver: true});
        if (this.current.every(({isOver}) => isOver)) this.next();
      },
    });
    return bout;
  }

  private place(entries: Entry[]): void {
    const right = (this.placed[0]?.left ?? this.entrants.length + 1) - 1;
    const group = {left: right - entries.length + 1, right, entries};
    this.placed.unshift(group);
    const status = group.left <= 2 ? 'finished' : 'eliminated';
    for (const entry of entries) this.tournament.entries.change(entry, {status});
    this.tellResults([group]);
  }

  private groupOf({left, right, entries}: Placed) {
    const placements = entries.map(entry => {
      const face = this.tournament.entries.faceOf(entry);
      return {...face, type: face.type === 'user' ? 'player' : 'team'};
    });
    return {bounds: {left, right}, placements};
  }

  private tellResults(groups: Placed[]): void {
    this.tournament.tell('championship_results_updated', {
      championshipId: this.tournament.id,
      placement_groups: groups.map(group => this.groupOf(group)),
    });
  }
}
