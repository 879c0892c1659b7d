export type TicketStatus = 'open' | 'inProgress' | 'closed';

/** A player's request for an admin to come to a match. */
export interface Ticket {
  guid: string;
  status?: TicketStatus;
  match?: {guid: string} | null;
}

export interface TicketPage {
  tickets?: Ticket[] | null;
  total?: number;
  /** The position in the whole list at which this page ends. */
  end?: number;
}
