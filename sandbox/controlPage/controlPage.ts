/*
 * Serves a front page that can embed the app in a frame next to the sandbox's controls. The server
 * renders the cards from the `Control`, while style and behavior come from `page.css` and
 * `page.js` in this directory. Buttons are split between a card for the tour and one card per
 * group. `page.js` relies on the markup made here: it posts button values, reads the data
 * attributes and finds the news cards by their ids.
 */
import {readFileSync} from 'node:fs';
import {join} from 'node:path';
import type {Button, Control} from '../control';
import {escapeHtml, HTML} from '../html';
import type {Router} from '../http';
import type {TrackedEvent} from '../services/tracker';
import type {World} from '../world/world';

const MAX_LATEST_ROWS = 5;

/** The steps of the README's tour that need buttons, with the paths of these buttons. */
const TOUR = {
  'Play a match': ['advance-match'],
  'Play a tournament': ['tournaments/advance', 'tournaments/play'],
  'Chat over a bad connection': ['chat/cut'],
};

/**
 * `page.js` refreshes cards by id, so a card that changes after loading needs one. `content` is
 * inserted as HTML and must already be escaped.
 */
const renderCard = (title: string, content: string, id?: string) =>
  `<section${id ? ` id="${id}"` : ''}><h2>${escapeHtml(title)}</h2>${content}</section>`;

/**
 * `page.js` appends the value to `/sandbox/`, which gives the route that `addButton` registered.
 */
const renderButton = ({path, label}: Button) =>
  `<button value="${escapeHtml(path)}">${escapeHtml(label)}</button>`;

function renderTour(buttons: readonly Button[]): string {
  const steps = Object.entries(TOUR).map(([title, paths]) => {
    // Buttons appear in the order in which they were added, not in the order of `paths`. A path
    // without a button is skipped silently, and the step keeps its title.
    const stepButtons = buttons.filter(({path}) => paths.includes(path));
    return `<li><h3>${title}</h3>${stepButtons.map(renderButton).join('')}</li>`;
  });
  return renderCard("The README's tour", `<ol>${steps.join('')}</ol>`, 'tour');
}

/**
 * Shows the buttons that the tour leaves over, so that none appears twice. A group whose buttons
 * all belong to the tour gets no card.
 */
function renderButtonCards(buttons: readonly Button[]): string {
  const tourPaths = Object.values(TOUR).flat();
  const otherButtons = buttons.filter(({path}) => !tourPaths.includes(path));
  // Sorting is stable, so groups of equal size keep the order in which they were added: sizes 2,
  // 5, 2 become 5, 2, 2.
  const groups = [...new Set(otherButtons.map(({group}) => group))].map(title => ({
    title,
    buttons: otherButtons.filter(({group}) => group === title),
  }));
  // The page can fill its columns more evenly if it starts with the largest cards.
  return groups
    .sort((a, b) => b.buttons.length - a.buttons.length)
    .map(group => renderCard(group.title, group.buttons.map(renderButton).join('')))
    .join('');
}

/**
 * Expects the oldest entry first. Of 7 entries, indexes 2 to 6 remain, and index 6 is on top.
 * `renderEntry` must return escaped HTML.
 */
function renderLatest<T>(entries: readonly T[], renderEntry: (entry: T) => string): string {
  const rows = entries.slice(-MAX_LATEST_ROWS).reverse();
  return (
    rows.map(entry => `<p>${renderEntry(entry)}</p>`).join('') || '<p class="quiet">None yet</p>'
  );
}

/**
 * Takes the "HH:MM:SS" at the start of the time string, in the time zone of the sandbox's process.
 */
const renderTime = (epoch: number) => `<time>${new Date(epoch).toTimeString().slice(0, 8)}</time>`;

/**
 * Must return the same markup while nothing has happened, because `page.js` replaces a card when
 * its markup differs, which would clear a selected code.
 */
function renderNews({world, records}: Control): string {
  const mails = renderLatest(
    world.mails,
    ({sentAt, to, subject, code = ''}) =>
      `${escapeHtml(subject)}<code>${escapeHtml(code)}</code>
      <small>${renderTime(sentAt)} to ${escapeHtml(to)}</small>`,
  );
  const tracked = renderLatest(
    (records.get('tracked-events') ?? []) as TrackedEvent[],
    ({receivedAt, type}) => `${escapeHtml(type.split('.').at(-1) ?? '')}${renderTime(receivedAt)}`,
  );
  // A new tab keeps this page open, and with it the app in the frame.
  const link = '<a href="/tracker" target="_blank">Show all</a>';
  // Each top-level element needs an id that also exists on the loaded page, because `page.js`
  // looks up the card to update by it.
  return (
    renderCard('Sent emails', mails, 'emails') +
    renderCard('Tracked events', tracked + link, 'events')
  );
}

/**
 * `page.js` copies `data-avatar` to the image when the selection changes, and chooses the option
 * from a cookie. `autocomplete="off"` keeps the browser from restoring an older selection after a
 * reload.
 */
function renderPlayerSelect({players}: World): string {
  const options = [...players.values()].map(
    ({id, nickname, avatar}) =>
      `<option value="${id}" data-avatar="${escapeHtml(avatar)}">${escapeHtml(nickname)}`,
  );
  return `<label class="player"><img alt="">Your player<select autocomplete="off">${options.join('')}</select></label>`;
}

/**
 * Embeds the app with the permissions that it needs for the clipboard, videos and full screen. They
 * end in "*", because the frame has no `src` that would name the app's origin.
 */
const renderApp = (appUrl: string) =>
  `<iframe title="The app" data-src="${escapeHtml(appUrl)}/phone.html"
    allow="autoplay *; clipboard-read *; clipboard-write *; fullscreen *"></iframe>`;

/**
 * Reads the file at each call, so a changed style or script takes effect on the next page load
 * without a restart. A missing file fails the request for the page, not the start.
 */
const readPart = (name: string) => readFileSync(join(__dirname, name), 'utf8');

/**
 * Without `appUrl` there is no frame, which `page.js` checks before using it. The script stands
 * last because it looks up its elements immediately.
 */
const renderPage = (control: Control, appUrl?: string) => `<!doctype html>
<html lang="en"><meta charset="utf-8"><meta name="viewport" content="width=device-width">
<title>ZELVAN sandbox</title><link rel="icon" href="${appUrl ? `${escapeHtml(appUrl)}/favicon.ico` : 'data:,'}">
<style>${readPart('page.css')}</style>
${appUrl ? renderApp(appUrl) : ''}
<div class="controls">
  <main>
    <header>
      <div>
        <h1>ZELVAN sandbox</h1>
        <p>Sign in to the app, then control what other players and the platform do.</p>
      </div>
      ${renderPlayerSelect(control.world)}
    </header>
    <div class="cards">${renderTour(control.buttons)}${renderButtonCards(control.buttons)}${renderNews(control)}</div>
  </main>
  <output role="status"></output>
</div>
<script>${readPart('page.js')}</script></html>`;

/**
 * The message computes its seconds from this value, but the label below repeats them as text.
 */
const OUTAGE_MS = 15_000;

function addFaultButtons(control: Control): void {
  const group = 'Connection and login';
  control.addButton({
    group,
    label: 'Cut realtime events for 15 seconds',
    path: 'outage',
    press() {
      control.realtime.dropConnections(OUTAGE_MS);
      return `The app receives no realtime events for ${OUTAGE_MS / 1000} seconds.`;
    },
  });
  // Incremented before use, so the first press gets seed 1. Each further press replaces the
  // rewriting functions with those of a new seed, which may pick other formats.
  let lastSeed = 0;
  control.addButton({
    group,
    label: 'Send only guaranteed data',
    path: 'bare',
    press() {
      control.enableMinimalMode(++lastSeed);
      return 'Responses and events now contain only what the real platform guarantees.';
    },
  });
  control.addButton({
    group,
    label: 'Sign me out on every device',
    path: 'end-login',
    // No duration is passed, unlike for the outage above.
    press({id}) {
      control.world.logins.revokeLogins(id);
      // The app must reconnect, and notices then that its token was revoked.
      control.realtime.dropConnections();
      return 'Your login was revoked on every device.';
    },
  });
}

/** Adds the front page, on which developers trigger events without writing code. */
export function addControlPage(router: Router, control: Control, appUrl?: string): void {
  addFaultButtons(control);
  // The `Host` header may include a port, hence the comparison of its start only: "localhost:8080"
  // gets the frame. Any other host, or a missing header, gives the page without the app.
  router.get('/', ({headers}) => {
    // At any other address, browsers block a frame with a page of this machine.
    const isLocal = headers.host?.startsWith('localhost');
    return {headers: HTML, body: renderPage(control, isLocal ? appUrl : undefined)};
  });
  router.get('/sandbox/news', () => ({headers: HTML, body: renderNews(control)}));
}
