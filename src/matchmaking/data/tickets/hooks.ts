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

const one = createSelectEntityByRequest<Ticket>();
const list = createSelectEntityListByRequest<Ticket>();

export const useGetMatchTickets = createUseRequestHook(getTicketsForMatch, list);
export const useGetTicket = createUseRequestHook(getTicket, one);
export const useGetLoadMoreTickets = createUseLoadMoreRequestHook(getTickets, list);
export const useCreateTicket = createUseDispatchableRequestHook(createTicket, one);
export const useDispatchableUpdateTicket = createUseDispatchableRequestHook(updateTicket, one);
export const useDispatchableManageTicket = createUseDispatchableRequestHook(manageTicket, one);

export const useMatchTicketUpdated = createUseSocketActionHook(matchTicketUpdated);
export const useCompetitionTicketUpdated = createUseSocketActionHook(competitionTicketUpdated);
