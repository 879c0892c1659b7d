import {matchTicketUpdated} from './events';
import {createTicket} from './requests';
import {ticketsV2} from './slice';

test('the late answer to a call does not reopen the ticket that an admin has closed', () => {
  const call = {matchGuid: 'm1'};
  const ticket = {guid: 't1', match: {guid: 'm1'}};
  const {entities} =
    [
      createTicket.request('call', call),
      {type: matchTicketUpdated.dataActionType, payload: {entity: {...ticket, status: 'closed'}}},
      createTicket.success('call', {...ticket, status: 'open'}, call),
    ].reduce(ticketsV2, undefined) ?? {};
  expect(entities?.t1?.status).toBe('closed');
});
