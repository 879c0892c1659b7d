/*
 * Connects the ticket requests and socket actions to React hooks. Each request hook pairs a
 * request with a selector that finds the stored tickets belonging to it, while the socket hooks
 * need only their action.
 */
import {createUseDispatchableRequestHook} from '#/core/requests/createUseDispatchableRequestHook';
import {createUseLoadMoreRequestHook} from '#/core/requests/createUseLoadMoreRequestHook';
import {createUseRequestHook} from '#/core/requests/createUseRequestHook';
import {createUseSocketActionHook} from '#/core/requests/createUseSocketActionHook';
import {
  createSelectEntityByRequest,
  createSelectEntityListByRequest,
} from '#/core/requests/selectors';
import {competitionTicketUpdated, matchTicketUpdated} from './events';
import {
  createTicket,
  getTicket,
  getTickets,
  getTicketsForMatch,
  manageTicket,
  updateTicket,
} from './requests';
import type {Ticket} from './types';

/**
 * The selector has to fit the request's result: this one is for requests that return a single
 * ticket, the next one for lists.
 */
const selectRequestedTicket = createSelectEntityByRequest<Ticket>();
const selectRequestedTickets = createSelectEntityListByRequest<Ticket>();

export const useGetMatchTickets = createUseRequestHook(getTicketsForMatch, selectRequestedTickets);
export const useGetTicket = createUseRequestHook(getTicket, selectRequestedTicket);
export const useGetLoadMoreTickets = createUseLoadMoreRequestHook(
  getTickets,
  selectRequestedTickets,
);
/**
 * Creating a ticket changes data, so this uses the dispatchable kind of hook, unlike the reading
 * hooks above.
 */
export const useCreateTicket = createUseDispatchableRequestHook(
  createTicket,
  selectRequestedTicket,
);
export const useDispatchableUpdateTicket = createUseDispatchableRequestHook(
  updateTicket,
  selectRequestedTicket,
);
export const useDispatchableManageTicket = createUseDispatchableRequestHook(
  manageTicket,
  selectRequestedTicket,
);

/**
 * The action derives its channel from `matchId`, whereas the competition hook below needs
 * `entityId`.
 */
export const useMatchTicketUpdated = createUseSocketActionHook(matchTicketUpdated);
export const useCompetitionTicketUpdated = createUseSocketActionHook(competitionTicketUpdated);
