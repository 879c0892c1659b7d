export type TicketStatus = 'open' | 'inProgress' | 'closed';

/** A player's call for an admin. */
export interface Ticket {
  guid: string;
  status?: TicketStatus;
  match?: {guid: string} | null;
}

export interface TicketPage {
  tickets?: Ticket[] | null;
  total?: number;
  /** Where the page ends in the list. */
  end?: number;
}
