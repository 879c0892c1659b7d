import type {Draft} from '@reduxjs/toolkit';
import {storeListUnlessOvertaken, storeOneUnlessOvertaken} from '#/core/requests/cases';
import {
  createDomain,
  defaultFailureHandler,
  emptyEntities,
  storeEntity,
} from '#/core/requests/createDomain';
import {noOvertaking, noteChanged, type Overtaking} from '#/core/requests/overtaking';
import type {EntitiesState, SucceededAction} from '#/core/requests/types';
import {competitionTicketUpdated, matchTicketUpdated} from './events';
import * as requests from './requests';
import type {Ticket, TicketPage} from './types';

type State = Draft<EntitiesState<Ticket> & Overtaking>;

const list = storeListUnlessOvertaken<Ticket, unknown>('guid');

function takePage(state: State, action: SucceededAction): void {
  const tickets = (action.payload as TicketPage | undefined)?.tickets;
  if (Array.isArray(tickets)) list.success(state, {...action, payload: tickets});
}

function takePushed(state: State, {payload: {entity}}: {payload: {entity?: Ticket}}): void {
  if (!entity) return;
  storeEntity(state, entity.guid, entity);
  noteChanged(state, entity.guid);
}

const page = {...list, success: takePage};
const single = {
  ...storeOneUnlessOvertaken<Ticket, unknown>('guid'),
  failure: defaultFailureHandler,
};

/** The tickets with which players call admins into their matches. */
export const ticketsV2 = createDomain(
  'ticketsV2',
  {...emptyEntities<Ticket>(), ...noOvertaking()},
  {
    disableDefaultFailureHandler: true,
  },
)
  .addRequest(requests.getTickets, page)
  .addRequest(requests.getTicketsForMatch, page)
  .addRequest(requests.getTicket, single)
  .addRequest(requests.createTicket, single)
  .addRequest(requests.updateTicket, single)
  .addSocket(matchTicketUpdated.dataActionType, takePushed)
  .addSocket(competitionTicketUpdated.dataActionType, takePushed);
