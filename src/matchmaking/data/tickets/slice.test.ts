/*
 * Runs sequences of request, response and socket actions through the `ticketsV2` reducer and
 * checks which tickets remain. The order of the actions in each array is the point of the tests,
 * because it decides whether a response counts as older than a change. Reducing from `undefined`
 * makes the first action create the initial state.
 */
import {matchTicketUpdated} from './events';
import {createTicket, getTicketsForMatch} from './requests';
import {ticketsV2} from './slice';

const args = {matchGuid: 'm1'};
const ticket = {guid: 't1', match: {guid: 'm1'}};

test('doesn’t reopen a closed ticket if the response to its creation is late', () => {
  const {entities} =
    [
      createTicket.request('call', args),
      {type: matchTicketUpdated.dataActionType, payload: {entity: {...ticket, status: 'closed'}}},
      createTicket.success('call', {...ticket, status: 'open'}, args),
    ].reduce(ticketsV2, undefined) ?? {};
  // The event arrived between the request and its response, so its 'closed' wins over the 'open'
  // in the response.
  expect(entities?.t1?.status).toBe('closed');
});

test('keeps the ticket’s match if an event contains only the new status', () => {
  const createEvent = (entity: object) => ({
    type: matchTicketUpdated.dataActionType,
    payload: {entity},
  });
  const {entities} =
    [
      createEvent({...ticket, status: 'open'}),
      createEvent({guid: 't1', status: 'inProgress'}),
    ].reduce(ticketsV2, undefined) ?? {};
  // The second event has no `match`. If it replaced the ticket instead of being merged,
  // `selectMatchActiveTicket` could no longer find the ticket by its match.
  expect(entities?.t1).toEqual({...ticket, status: 'inProgress'});
});

test('removes unlisted tickets of the match, except for one created during the request', () => {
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
  // t1 goes because the response for m1 doesn't list it. t2 is listed, t3 belongs to m2, and t4
  // was created after the list had been requested.
  expect(Object.keys(entities ?? {}).sort()).toEqual(['t2', 't3', 't4']);
});
