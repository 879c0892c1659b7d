import {Refusal} from '../http';
import type {Member, Team} from './matches';

export type Side = 'faction1' | 'faction2';
export const SIDES: Side[] = ['faction1', 'faction2'];

/** Two captains take turns to pick their teams from everybody else. */
export class CaptainPick {
  private pool: Member[] = [];
  private readonly order: Side[];
  private step = 0;

  constructor(private readonly teams: Record<Side, Team>) {
    for (const team of SIDES.map(side => teams[side])) {
      this.pool.push(...team.roster.filter(({id}) => id !== team.leader));
      team.roster = team.roster.filter(({id}) => id === team.leader);
    }
    this.order = this.pool.map((_, step) => (step % 2 ? 'faction2' : 'faction1'));
  }

  get isComplete(): boolean {
    return this.pool.length === 0;
  }

  private get turn(): Side {
    return this.order[this.step] ?? 'faction1';
  }

  /** Whose turn it is. */
  get captain(): string {
    return this.teams[this.turn].leader;
  }

  pick(captainId: string, playerId: string): void {
    if (captainId !== this.captain) throw new Refusal(403, 'not_your_turn', 'It is not your turn');
    const member = this.pool.find(({id}) => id === playerId);
    if (!member) throw new Refusal(409, 'not_in_pool', 'This player has a team already');
    this.teams[this.turn].roster.push(member);
    this.pool = this.pool.filter(other => other !== member);
    this.step += 1;
  }

  /** What a captain does who has no opinion. */
  pickAny(): void {
    this.pick(this.captain, this.pool[0]?.id ?? '');
  }

  /** As the match keeps it. */
  get record() {
    return {pool: this.pool, order: this.order, step: this.step, turn: this.turn};
  }
}
