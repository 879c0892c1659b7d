import {Refusal} from '../http';
import {makeId} from './story';
import type {World} from './world';

interface Ticket {
  guid: string;
  status: 'open' | 'inProgress' | 'closed';
  match: {guid: string};
}

const ADMIN_MS = 15_000;

/** Players' calls for an admin. The one on duty takes each in hand after a while, then solves it. */
export class Tickets {
  private readonly all: Ticket[] = [];

  constructor(private readonly world: World) {}

  /** Newest first. */
  ofMatch(matchId: string): Ticket[] {
    return this.all.filter(({match}) => match.guid === matchId).reverse();
  }

  create(matchId: string): Ticket {
    if (this.ofMatch(matchId).some(({status}) => status !== 'closed')) {
      throw new Refusal(409, 'tickets_1', 'An admin has been called already');
    }
    const guid = makeId(5, this.all.length + 1);
    const ticket: Ticket = {guid, status: 'open', match: {guid: matchId}};
    this.all.push(ticket);
    this.push(ticket);
    this.world.after(ADMIN_MS, () => this.update(ticket, 'inProgress'));
    this.world.after(4 * ADMIN_MS, () => this.update(ticket, 'closed'));
    return ticket;
  }

  private update(ticket: Ticket, status: Ticket['status']): void {
    ticket.status = status;
    this.push(ticket);
  }

  private push(ticket: Ticket): void {
    this.world.push(`match_${ticket.match.guid}_admin`, 'ticket_updated', {entity: {...ticket}});
  }
}
