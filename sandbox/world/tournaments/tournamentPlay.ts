import {makeId} from '../story';
import type {World} from '../world';
import type {TournamentEntry} from './entries';
import {type Pairing, runFormat} from './formats';
import {getLineUpPlayerIds} from './lineUp';
import {MINUTE} from './seeds';
import type {Tournament} from './tournament';

export interface TournamentMatch extends Pairing<TournamentEntry> {
  /** The ID of the match in the match service. A bye has no match. */
  id?: string;
  /** The position of the match in its round, starting at 1. */
  placement: number;
  isOver: boolean;
}

interface PlacementGroup {
  left: number;
  right: number;
  entries: TournamentEntry[];
}

export const ROUND_MS = 45 * MINUTE;

/** Returns a number below `limit` that looks random, but is the same at every start. */
export const getPseudoRandom = (seed: number, limit: number): number =>
  (Math.imul(seed ^ (seed >>> 3), 0x9e3779b1) >>> 9) % limit;

/** Returns the score of a side by its position in the result, which starts at 0. */
function getScore(position: number, sideCount: number, matchNumber: number): number {
  if (sideCount > 2) return 3 * (sideCount - position);
  return position === 0 ? 13 : getPseudoRandom(matchNumber, 12);
}

/** Plays the rounds of a tournament. Each pairing is a match in the match service. */
export class TournamentPlay {
  readonly matches: TournamentMatch[] = [];
  /** The final places that are already decided, best first. */
  readonly placementGroups: PlacementGroup[] = [];
  /** The matches of the current round. Empty after the last round. */
  currentMatches: TournamentMatch[] = [];
  private readonly roundGenerator: ReturnType<typeof runFormat<TournamentEntry>>;
  private startedRoundCount = 0;

  /** The first `pastRoundCount` rounds are already in the past, so they finish at once. */
  constructor(
    private readonly world: World,
    private readonly tournament: Tournament,
    readonly entrants: TournamentEntry[],
    private readonly pastRoundCount: number,
  ) {
    this.roundGenerator = runFormat(tournament.seed.type, entrants, out =>
      this.addPlacementGroup(out),
    );
  }

  startNextRound(): void {
    const {value: pairings, done} = this.roundGenerator.next();
    if (done) {
      this.currentMatches = [];
      this.tournament.enterPhase('finished');
      return;
    }
    const isPastRound = this.startedRoundCount < this.pastRoundCount;
    const startTime = Math.min(
      this.tournament.start + this.startedRoundCount++ * ROUND_MS,
      this.world.now(),
    );
    this.currentMatches = pairings.map(pairing => this.schedule(pairing, pairings, startTime));
    if (isPastRound) {
      this.finishRound(startTime + ROUND_MS - 5 * MINUTE);
      return;
    }
    this.tournament.emitUpdate();
    for (const [i, {id, sides}] of this.currentMatches.entries()) {
      if (id) this.world.matches.announce(id);
      // The matches of the demo player and of signed-in players wait until a button of the sandbox
      // starts them, so that nobody misses their own match.
      const isWaitingForPlayer = sides
        .flatMap(getLineUpPlayerIds)
        .some(
          player => player === this.world.demoPlayer.id || this.world.logins.isSignedIn(player),
        );
      if (id && !isWaitingForPlayer)
        this.world.matches.begin(id, {play: (3 + getPseudoRandom(i, 12)) * MINUTE});
    }
  }

  finishRound(finishTime?: number): void {
    for (const {id} of this.currentMatches) if (id) this.world.matches.finish(id, finishTime);
  }

  /** Returns the places in the results service's format. Undecided places have no name. */
  getResults() {
    const undecidedCount = (this.placementGroups[0]?.left ?? this.entrants.length + 1) - 1;
    const undecidedGroups = Array.from({length: undecidedCount}, (_, i) => ({
      bounds: {left: i + 1, right: i + 1},
      placements: [{id: '', type: 'team', name: null, avatar: ''}],
    }));
    return [...undecidedGroups, ...this.placementGroups.map(group => this.toResultGroup(group))];
  }

  /** Swaps the first two places, as when an admin corrects the result. */
  swapFirstTwo(): boolean {
    const [first, second] = this.placementGroups;
    if (first?.left !== 1 || !second) return false;
    [first.entries, second.entries] = [second.entries, first.entries];
    this.emitResults([first, second]);
    return true;
  }

  private schedule(
    pairing: Pairing<TournamentEntry>,
    pairings: Pairing<TournamentEntry>[],
    startTime: number,
  ): TournamentMatch {
    const {group, round, sides} = pairing;
    const placement = pairings.filter(other => other.group === group).indexOf(pairing) + 1;
    const match: TournamentMatch = Object.assign(pairing, {placement, isOver: sides.length < 2});
    const number = this.tournament.number * 0x10000 + this.matches.push(match);
    if (match.isOver) return match;

    const {mode, entries, seed} = this.tournament;
    const sidesByResult = this.drawResult(sides, number);
    match.id = makeId(20, number);
    this.world.matches.schedule({
      id: match.id,
      mode,
      teams: sides.map(side => ({
        ...entries.getProfile(side),
        leader: side.leader,
        roster: side.roster,
        substitutes: side.substitutes,
      })),
      scores: sides.map(side => getScore(sidesByResult.indexOf(side), sides.length, number)),
      fields: {
        entity: {id: seed.id, type: 'championship'},
        entityCustom: {group, round, bracketPlacement: placement},
        region: seed.region,
        organizerId: seed.organizerId,
        schedule: new Date(startTime).toISOString(),
      },
      onFinished: () => {
        Object.assign(match, {sides: sidesByResult, isOver: true});
        if (this.currentMatches.every(({isOver}) => isOver)) this.startNextRound();
      },
    });
    return match;
  }

  /** Returns the sides in the order of their result, which is decided before the match is played. */
  private drawResult(sides: TournamentEntry[], matchNumber: number): TournamentEntry[] {
    const namedTeamIds = this.tournament.seed.teams?.map(({id}) => id) ?? [];
    return sides
      .map((side, i) => {
        // Named teams usually win, so that their matches include the later rounds.
        const bonus = namedTeamIds.includes(side.teamId) ? 60 : 0;
        return {side, form: getPseudoRandom(matchNumber * 16 + i, 100) + bonus};
      })
      .sort((a, b) => b.form - a.form)
      .map(({side}) => side);
  }

  private addPlacementGroup(entries: TournamentEntry[]): void {
    const right = (this.placementGroups[0]?.left ?? this.entrants.length + 1) - 1;
    const group = {left: right - entries.length + 1, right, entries};
    this.placementGroups.unshift(group);
    const status = group.left <= 2 ? 'finished' : 'eliminated';
    for (const entry of entries) this.tournament.entries.updateEntry(entry, {status});
    this.emitResults([group]);
  }

  private toResultGroup({left, right, entries}: PlacementGroup) {
    const placements = entries.map(entry => {
      const profile = this.tournament.entries.getProfile(entry);
      return {...profile, type: profile.type === 'user' ? 'player' : 'team'};
    });
    return {bounds: {left, right}, placements};
  }

  private emitResults(groups: PlacementGroup[]): void {
    this.tournament.emit('championship_results_updated', {
      championshipId: this.tournament.id,
      placement_groups: groups.map(group => this.toResultGroup(group)),
    });
  }
}
