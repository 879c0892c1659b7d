import type {Draft} from '@reduxjs/toolkit';
import {storeOne} from '#/core/requests/cases';
import {
  createDomain,
  defaultFailureHandler,
  emptyEntities,
  setResult,
  storeEntity,
} from '#/core/requests/createDomain';
import type {EntitiesState, SucceededAction} from '#/core/requests/types';
import {competitionTicketUpdated, matchTicketUpdated} from './events';
import * as requests from './requests';
import type {Ticket, TicketPage} from './types';

type State = Draft<EntitiesState<Ticket>>;

function takePage(state: State, action: SucceededAction): void {
  const tickets = (action.payload as TicketPage | undefined)?.tickets;
  if (!Array.isArray(tickets)) return;
  for (const ticket of tickets) storeEntity(state, ticket.guid, ticket);
  setResult(
    state,
    action,
    tickets.map(({guid}) => guid),
  );
}

function takePushed(state: State, {payload: {entity}}: {payload: {entity?: Ticket}}): void {
  if (entity) storeEntity(state, entity.guid, entity);
}

const single = {success: storeOne<Ticket, unknown>('guid'), failure: defaultFailureHandler};

/** The tickets with which players call admins into their matches. */
export const ticketsV2 = createDomain('ticketsV2', emptyEntities<Ticket>(), {
  disableDefaultFailureHandler: true,
})
  .addRequest(requests.getTickets, {success: takePage})
  .addRequest(requests.getTicketsForMatch, {success: takePage})
  .addRequest(requests.getTicket, single)
  .addRequest(requests.createTicket, single)
  .addRequest(requests.updateTicket, single)
  .addSocket(matchTicketUpdated.dataActionType, takePushed)
  .addSocket(competitionTicketUpdated.dataActionType, takePushed);
