/*
 * Receives binary analytics events, decodes them and stores them in the control's records, which
 * `/tracker` shows as a page. A batch is decoded in two steps, first the envelope and then each
 * event by its own type. All events are parsed before any is stored, so one that fails keeps the
 * whole batch out. The page also shows two record lists that other code has to fill, and it leaves
 * out the identified sessions.
 */
import type {Control} from '../control';
import {escapeHtml, HTML} from '../html';
import {HttpError, type Router} from '../http';
import {decodeEvent} from '../trackedEvents';

export interface TrackedEvent {
  type: string;
  /** The time at which the sandbox received the event, in epoch milliseconds. */
  receivedAt: number;
  event_id: string;
  event_timestamp: {seconds: number};
  tracking_session_id: string;
  user_id: string;
  /** The event's other fields, which depend on its type. */
  message: Record<string, unknown>;
}

/**
 * Each `value` is still encoded, and `type_url` tells which message type decodes it.
 */
interface Batch {
  events: {type_url: string; value: Uint8Array}[];
}

function parseEvent(type: string, bytes: unknown): TrackedEvent {
  // Only raw bytes can be decoded, so a body that arrived in another form is refused with 415.
  if (!(bytes instanceof Uint8Array)) throw new HttpError(415, 'not_a_message');
  // Takes out the fields that all events share, so that `message` keeps just those that depend on
  // the type.
  const {event_id, event_timestamp, tracking_session_id, user_id, ...message} = decodeEvent(
    type,
    bytes,
  );
  const header = {event_id, event_timestamp, tracking_session_id, user_id};
  return {type, receivedAt: Date.now(), ...header, message} as TrackedEvent;
}

/**
 * Cuts the time of day out of the ISO string, in UTC: 3661000 gives "01:01:01".
 */
const formatTime = (epoch: number): string => new Date(epoch).toISOString().slice(11, 19);

const renderRow = (event: TrackedEvent): string => {
  const {type, receivedAt, event_timestamp, tracking_session_id, user_id, message} = event;
  // The order must match the header cells in `renderPage`. The event's own time is in seconds, so
  // it is multiplied by 1000 before formatting.
  const cells = [
    ...[formatTime(event_timestamp.seconds * 1000), formatTime(receivedAt)],
    ...[tracking_session_id.slice(0, 6), user_id, type.replace('.tracking', '')],
    JSON.stringify(message),
  ];
  // The last column is cut off by the page's style, so the tooltip holds the whole message,
  // indented.
  const title = escapeHtml(JSON.stringify(message, null, 2));
  return `<tr title="${title}">${cells.map(cell => `<td>${escapeHtml(cell)}`).join('')}</tr>`;
};

/**
 * The default covers a service that has received nothing yet, whose list is undefined.
 */
const renderLines = (records: unknown[] = []): string =>
  records.map(record => escapeHtml(JSON.stringify(record))).join('\n');

const renderPage = (records: Control['records']): string => `<!doctype html>
<html lang="en"><meta charset="utf-8"><meta http-equiv="refresh" content="5">
<title>Tracked events</title><link rel="icon" href="data:,">
<style>
  :root {color-scheme: dark; scrollbar-color: #555 transparent; scrollbar-width: thin}
  body {background: #121212; color: #fff; font: 14px system-ui; margin: 24px}
  th, td {text-align: left; padding: 4px 12px 4px 0; white-space: nowrap}
  td:last-child {max-width: 600px; overflow: hidden; text-overflow: ellipsis}
  tr:nth-child(even) {background: #1f1f1f}
</style>
<h1>Tracked events</h1>
<table><tr><th>sent<th>received<th>session<th>user<th>event<th></tr>
${((records.get('tracked-events') ?? []) as TrackedEvent[]).map(renderRow).join('\n')}
</table>
<h1>Product analytics</h1>
<pre>${renderLines(records.get('product-analytics'))}</pre>
<h1>Customer messaging</h1>
<pre>${renderLines(records.get('customer-messaging'))}</pre>
</html>`;

/** Adds the tracking service, and a page that lists what all analytics services have received. */
export function addTracker(router: Router, control: Control): void {
  router.post('/tracker/v3/events', ({body}) => {
    if (!(body instanceof Uint8Array)) throw new HttpError(415, 'not_a_message');
    const {events} = decodeEvent('zelvan.tracking.v1.Batch', body) as unknown as Batch;
    // The type name is what follows the slash in `type_url`. Without a slash it becomes an empty
    // string.
    const received = events.map(({type_url, value}) =>
      parseEvent(type_url.split('/')[1] ?? '', value),
    );
    control.addRecords('tracked-events', ...received);
    return {status: 204};
  });
  router.post('/tracker/v1/identify', ({body}) => {
    control.addRecords(
      'identified-sessions',
      parseEvent('zelvan.tracking.v1.NewTrackingSession', body),
    );
    return {status: 204};
  });
  router.get('/tracker', () => ({headers: HTML, body: renderPage(control.records)}));
}
