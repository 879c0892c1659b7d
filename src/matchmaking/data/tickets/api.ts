/*
 * Maps ticket operations to HTTP calls on one endpoint, covering tickets, the ticket settings of a
 * match, logs and admin notes. Ids that become part of a path are encoded first, while ids in a
 * query or body are passed unchanged. The functions return the client's response, and only
 * `updateTicket` checks the status itself.
 */
import {encodePathSegment} from '#/core/rest/encodePathSegment';
import zelvanApi from '#/core/rest/zelvanApi';
import type {Ticket, TicketPage, TicketStatus} from './types';

const tickets = zelvanApi.createEndpoint('/tickets/v1', {convertResponseKeys: true});

const encodeId = encodePathSegment;

export interface TicketsQuery {
  matchGuid?: string;
  sort?: 'asc' | 'desc';
  limit?: number;
  offset?: number;
}

export interface TicketUpdate {
  ticketId: string;
  status: TicketStatus;
  assigneeGuid: string;
}

interface WithMatchGuid {
  matchGuid: string;
}

/**
 * Throws the response if the server rejects the update. `validateStatus` prevents the API client
 * from throwing its own error first.
 */
async function updateTicket({ticketId, status, assigneeGuid}: TicketUpdate) {
  const response = await tickets.put<Ticket>(
    `/ticket/${encodeId(ticketId)}`,
    {status, assigneeGuid},
    {validateStatus: code => code < 500},
  );
  // A 403, for example, passes `validateStatus` and is thrown here as the plain response. A 500
  // already fails at the `await` with the client's own error, so callers have to handle both
  // forms.
  if (response.status >= 400) throw response;
  return response;
}

export const ticketApi = {
  getTickets: (params: TicketsQuery) => tickets.get<TicketPage>('/ticket', {params}),
  // Sends the same request as `getTickets`. Only `matchGuid` limits it to one match, and the type
  // doesn't require it, so the caller has to pass it.
  getMatchTickets: (params: TicketsQuery) => tickets.get<TicketPage>('/ticket', {params}),
  getTicket: ({ticketId}: {ticketId: string}) =>
    tickets.get<Ticket>(`/ticket/${encodeId(ticketId)}`),
  createTicket: (matchGuid: string) => tickets.post<Ticket>('/ticket', {matchGuid}),
  updateTicket,
  getMatchTicketConfig: ({matchGuid}: WithMatchGuid) =>
    tickets.get(`/match/${encodeId(matchGuid)}`),
  updateMatchTicketConfig: ({
    matchGuid,
    supportEnabled,
  }: WithMatchGuid & {supportEnabled: boolean}) =>
    tickets.put(`/match/${encodeId(matchGuid)}`, {supportEnabled}),
  getLogs: ({matchGuid}: WithMatchGuid) => tickets.get('/log', {params: {matchGuid}}),
  // The service calls the match id `matchGuid`, so it is renamed here. The remaining fields,
  // `limit` and `offset`, go into the query as they are.
  getAdminNotes: ({matchId, ...page}: {matchId: string; limit?: number; offset?: number}) =>
    tickets.get('/note', {params: {matchGuid: matchId, ...page}}),
  createAdminNote: ({matchId, message}: {matchId: string; message: string}) =>
    tickets.post('/note', {matchGuid: matchId, message}),
  deleteAdminNote: ({noteId}: {noteId: string}) => tickets.delete(`/note/${encodeId(noteId)}`),
};
