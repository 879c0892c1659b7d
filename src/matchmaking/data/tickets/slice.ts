/*
 * Keeps the store's tickets in step with list responses, single responses, mutations and socket
 * events. Responses and events can overlap, so events and successful mutations record a change for
 * the ticket's ID with `trackChange`. `storeMatchTickets` asks `isResponseOutdated` about that ID
 * before it removes a ticket that the response doesn't list.
 */
import type {Draft} from '@reduxjs/toolkit';
import {mergeEntity, storeList, storeOne} from '#/core/requests/caseReducers';
import {isResponseOutdated, trackChange} from '#/core/requests/changeTracking';
import {
  createDomain,
  createEntitiesState,
  defaultFailureHandler,
} from '#/core/requests/createDomain';
import type {EntitiesState, SucceededAction} from '#/core/requests/types';
import type {TicketsQuery} from './api';
import {competitionTicketUpdated, matchTicketUpdated} from './events';
import * as requests from './requests';
import type {Ticket, TicketPage} from './types';

type State = Draft<EntitiesState<Ticket>>;

const storeTickets = storeList<Ticket, unknown>('guid');

function storeTicketPage(state: State, action: SucceededAction): void {
  // `storeTickets` takes a plain list as its payload, so the list is taken out of the page and put
  // into a copy of the action that keeps its `meta`. A page without a list leaves the store
  // unchanged.
  const tickets = (action.payload as TicketPage | undefined)?.tickets;
  if (Array.isArray(tickets)) storeTickets(state, {...action, payload: tickets});
}

/**
 * Stores the tickets of a match, and removes the match's other tickets from the store, because they
 * might have been closed while the app was offline. Players can't call an admin while the store
 * contains an open ticket.
 */
function storeMatchTickets(state: State, action: SucceededAction<TicketsQuery, TicketPage>): void {
  storeTicketPage(state, action);
  const {tickets} = action.payload ?? {};
  // A missing list says nothing about the match, so nothing is removed. An empty list does: it
  // removes the match's tickets, except those changed during the request.
  if (!Array.isArray(tickets)) return;
  const listedIds = new Set(tickets.map(ticket => ticket?.guid));
  // `Object.values` creates a separate array, so deleting entities doesn't disturb the loop.
  for (const {guid, match} of Object.values(state.entities)) {
    const isOfMatch = match?.guid === action.meta.request.args.matchGuid;
    if (isOfMatch && !listedIds.has(guid) && !isResponseOutdated(state, action, guid)) {
      delete state.entities[guid];
    }
  }
}

/**
 * Merges instead of replacing, because an event may contain only the ID and the new status.
 */
function mergeUpdatedTicket(state: State, {payload: {entity}}: {payload: {entity?: Ticket}}): void {
  if (!entity) return;
  mergeEntity(state, entity.guid, entity);
  trackChange(state, entity.guid);
}

const storeTicket = storeOne<Ticket, unknown>('guid');
const mutationReducers = {
  success(state: State, action: SucceededAction<unknown, Ticket>): void {
    storeTicket(state, action);
    // Without this, the response to a list requested before the ticket was created would remove
    // the new ticket, because it can't list it yet.
    trackChange(state, action.payload?.guid);
  },
  failure: defaultFailureHandler,
};

/** The tickets that players create to call an admin to their match. */
export const ticketsV2 = createDomain('ticketsV2', createEntitiesState<Ticket>(), {
  disableDefaultFailureHandler: true,
})
  .addRequest(requests.getTickets, {success: storeTicketPage})
  .addRequest(requests.getTicketsForMatch, {success: storeMatchTickets})
  .addRequest(requests.getTicket, {success: storeTicket, failure: defaultFailureHandler})
  .addRequest(requests.createTicket, mutationReducers)
  .addRequest(requests.updateTicket, mutationReducers)
  .addSocket(matchTicketUpdated.dataActionType, mergeUpdatedTicket)
  .addSocket(competitionTicketUpdated.dataActionType, mergeUpdatedTicket);
