import {HttpError} from '../http';
import type {Member, Team} from './matches';

export type Side = 'faction1' | 'faction2';
export const SIDES: Side[] = ['faction1', 'faction2'];

/** Two captains take turns to pick the other players for their teams. */
export class CaptainPick {
  private availableMembers: Member[] = [];
  private readonly turnOrder: Side[];
  private turnIndex = 0;

  constructor(private readonly teams: Record<Side, Team>) {
    for (const team of SIDES.map(side => teams[side])) {
      this.availableMembers.push(...team.roster.filter(({id}) => id !== team.leader));
      team.roster = team.roster.filter(({id}) => id === team.leader);
    }
    this.turnOrder = this.availableMembers.map((_, step) => (step % 2 ? 'faction2' : 'faction1'));
  }

  get isComplete(): boolean {
    return this.availableMembers.length === 0;
  }

  private get currentSide(): Side {
    return this.turnOrder[this.turnIndex] ?? 'faction1';
  }

  /** The ID of the captain who picks next. */
  get currentCaptain(): string {
    return this.teams[this.currentSide].leader;
  }

  pick(captainId: string, playerId: string): void {
    if (captainId !== this.currentCaptain)
      throw new HttpError(403, 'not_your_turn', 'It is not your turn');
    const member = this.availableMembers.find(({id}) => id === playerId);
    if (!member) throw new HttpError(409, 'not_in_pool', 'This player has a team already');
    this.teams[this.currentSide].roster.push(member);
    this.availableMembers = this.availableMembers.filter(other => other !== member);
    this.turnIndex += 1;
  }

  /** Picks for a captain who is scripted or has run out of time. */
  pickFirstAvailable(): void {
    this.pick(this.currentCaptain, this.availableMembers[0]?.id ?? '');
  }

  /** The captains' picks in the match service's format. */
  get record() {
    return {
      pool: this.availableMembers,
      order: this.turnOrder,
      step: this.turnIndex,
      turn: this.currentSide,
    };
  }
}
