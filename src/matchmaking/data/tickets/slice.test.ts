import {matchTicketUpdated} from './events';
import {createTicket, getTicketsForMatch} from './requests';
import {ticketsV2} from './slice';

const args = {matchGuid: 'm1'};
const ticket = {guid: 't1', match: {guid: 'm1'}};

test('the late answer to a call does not reopen the ticket that an admin has closed', () => {
  const {entities} =
    [
      createTicket.request('call', args),
      {type: matchTicketUpdated.dataActionType, payload: {entity: {...ticket, status: 'closed'}}},
      createTicket.success('call', {...ticket, status: 'open'}, args),
    ].reduce(ticketsV2, undefined) ?? {};
  expect(entities?.t1?.status).toBe('closed');
});

test('a push that names only the new status leaves the call with its match', () => {
  const push = (entity: object) => ({type: matchTicketUpdated.dataActionType, payload: {entity}});
  const {entities} =
    [push({...ticket, status: 'open'}), push({guid: 't1', status: 'inProgress'})].reduce(
      ticketsV2,
      undefined,
    ) ?? {};
  expect(entities?.t1).toEqual({...ticket, status: 'inProgress'});
});

test('an older call of the match is over, one that was made meanwhile isn’t', () => {
  const newest = {guid: 't2', match: {guid: 'm1'}};
  const elsewhere = {guid: 't3', match: {guid: 'm2'}};
  const made = {guid: 't4', match: {guid: 'm1'}};
  const {entities} =
    [
      ...[ticket, elsewhere].map(entity => ({
        type: matchTicketUpdated.dataActionType,
        payload: {entity},
      })),
      getTicketsForMatch.request('read', args),
      createTicket.request('call', args),
      createTicket.success('call', made, args),
      getTicketsForMatch.success('read', {tickets: [newest]}, args),
    ].reduce(ticketsV2, undefined) ?? {};
  expect(Object.keys(entities ?? {}).sort()).toEqual(['t2', 't3', 't4']);
});
