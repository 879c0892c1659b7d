/*
 * Runs the life of a support ticket on timers: `create` stores it as open, and two timers started
 * at once move it on to in progress and then closed. Each step, including the first, is sent on
 * the match's admin channel.
 */
import {HttpError} from '../http';
import {makeId} from './story';
import type {World} from './world';

interface Ticket {
  guid: string;
  status: 'open' | 'inProgress' | 'closed';
  match: {guid: string};
}

const ADMIN_DELAY_MS = 15_000;

/** Support tickets for matches. A scripted admin accepts each ticket and later closes it. */
export class Tickets {
  private readonly tickets: Ticket[] = [];

  constructor(private readonly world: World) {}

  /** Returns the tickets of a match, newest first. */
  getByMatch(matchId: string): Ticket[] {
    // `filter` makes a new array, so reversing it leaves the stored order alone.
    return this.tickets.filter(({match}) => match.guid === matchId).reverse();
  }

  create(matchId: string): Ticket {
    // A match can have one unclosed ticket at a time. Once it is closed, another can be created.
    if (this.getByMatch(matchId).some(({status}) => status !== 'closed')) {
      throw new HttpError(409, 'tickets_1', 'An admin has been called already');
    }
    // Tickets are never removed from the list, so its length gives each one a new number.
    const guid = makeId(5, this.tickets.length + 1);
    const ticket: Ticket = {guid, status: 'open', match: {guid: matchId}};
    this.tickets.push(ticket);
    this.emitUpdate(ticket);
    this.world.setTimer(ADMIN_DELAY_MS, () => this.update(ticket, 'inProgress'));
    // Four times 15 seconds closes the ticket one minute after its creation, 45 seconds after it
    // was accepted.
    this.world.setTimer(4 * ADMIN_DELAY_MS, () => this.update(ticket, 'closed'));
    return ticket;
  }

  private update(ticket: Ticket, status: Ticket['status']): void {
    ticket.status = status;
    this.emitUpdate(ticket);
  }

  private emitUpdate(ticket: Ticket): void {
    // The copy keeps the status of this moment, because the ticket object itself changes later.
    this.world.emit(`match_${ticket.match.guid}_admin`, 'ticket_updated', {entity: {...ticket}});
  }
}
