/*
 * Defines the requests and mutations for tickets, which the slice turns into stored entities. Two
 * small factories fix the 'ticketsV2' domain and wrap each API call in `extractData`, so that the
 * reducers receive the response's data as their payload. Reads also get a default stale time,
 * which mutations don't have.
 */
import type {AxiosResponse} from 'axios';
import {
  type CreateRequestOptions,
  createMutation,
  createRequest,
} from '#/core/requests/createRequest';
import {extractData} from '#/core/rest/extract';
import {type TicketsQuery, type TicketUpdate, ticketApi} from './api';
import {TICKET_CONSTANTS} from './constants';
import type {TicketPage} from './types';

/**
 * `options` is spread last, so a caller that passes its own `defaultOptions` replaces the whole
 * object, including `staleTime: 0`.
 */
const createTicketRequest = <A, R>(
  event: string,
  apiCall: (args: A) => Promise<AxiosResponse<R>>,
  options?: CreateRequestOptions<A, R>,
) =>
  createRequest<A, R>('ticketsV2', event, extractData<A, R>(apiCall), {
    defaultOptions: {staleTime: 0},
    ...options,
  });

const createTicketMutation = <A, R>(
  event: string,
  apiCall: (args: A) => Promise<AxiosResponse<R>>,
) => createMutation<A, R>('ticketsV2', event, extractData<A, R>(apiCall));

export const getTickets = createTicketRequest<TicketsQuery, TicketPage>(
  'getTickets',
  ticketApi.getTickets,
  {
    totalCountSelector: page => page.total ?? 0,
    // A page without tickets ends the list, whatever its `end` and `total` say.
    hasMoreSelector: (_, page) =>
      Boolean(page.tickets?.length) && (page.end ?? 0) <= (page.total ?? 0),
  },
);
/**
 * The `matchGuid` in the arguments is also needed after the response: `storeMatchTickets` reads it
 * from the action to decide which stored tickets belong to the match.
 */
export const getTicketsForMatch = createTicketRequest(
  'getTicketsForMatch',
  ticketApi.getMatchTickets,
);
export const getTicket = createTicketRequest('getTicket', ticketApi.getTicket);
export const createTicket = createTicketMutation(
  'createTicket',
  ({matchGuid}: {matchGuid: string}) => ticketApi.createTicket(matchGuid),
);
/**
 * The slice registers reducers for this mutation but not for `manageTicket`, which passes the same
 * event name, so the two names have to stay equal.
 */
export const updateTicket = createTicketMutation('updateTicket', ticketApi.updateTicket);

/** Assigns a ticket to an admin and marks the ticket as in progress. */
export const manageTicket = createTicketMutation(
  'updateTicket',
  (update: Omit<TicketUpdate, 'status'>) =>
    ticketApi.updateTicket({...update, status: TICKET_CONSTANTS.STATUS_TYPES.inProgress.value}),
);
