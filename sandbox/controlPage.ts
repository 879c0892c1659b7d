/*
 * Renders the sandbox's front page on the server and registers the routes that deliver it. Buttons
 * come from the `Control`, which also owns the `POST /sandbox/<path>` route behind each of them.
 * In the browser, an inline script posts the selected player's id to a button's route, shows the
 * returned message, and polls `/sandbox/news` every 1.5 seconds to replace the news cards. Nothing
 * rendered is stored: each request reads the current players, buttons, mails and records.
 */
import type {Button, Control} from './control';
import {escapeHtml, HTML} from './html';
import type {Router} from './http';
import type {TrackedEvent} from './services/tracker';
import {GAMES} from './world/story';
import type {World} from './world/world';

/**
 * Limits what a news card shows, not what is kept: older entries stay in the world and in
 * `records`.
 */
const MAX_LATEST_ROWS = 8;

/**
 * `--cover` isn't defined here, but inline on the header by `renderPage`. The message box has no
 * show or hide logic in the script: `output:empty` hides it as soon as its text is cleared.
 */
const STYLE = `
  * {box-sizing: border-box}
  :root {color-scheme: dark; scrollbar-color: #555 transparent; scrollbar-width: thin}
  body {margin: 0; background: #121212; color: #fff; font: 15px/1.45 system-ui}
  header {background: linear-gradient(#12121200, #121212), var(--cover) center 35% / cover}
  header > div, main {max-width: 1040px; margin: auto; padding: 0 20px}
  header > div {padding-top: 96px}
  h1 {margin: 0; font-size: 34px}
  h2 {margin: 0 0 12px; font-size: 12px; letter-spacing: .08em; text-transform: uppercase; color: #a0a0a0}
  a {color: #ff7a33}
  main {padding-bottom: 96px}
  .cards {display: grid; gap: 12px; margin-top: 12px; grid-template-columns: repeat(auto-fit, minmax(min(100%, 280px), 1fr))}
  section {padding: 16px; border-radius: 8px; background: #1f1f1f}
  button, select {padding: 9px 14px; border: 0; border-radius: 4px; background: #363636; color: inherit; font: inherit}
  select {max-width: 180px}
  button {margin: 0 8px 8px 0; cursor: pointer; text-align: start}
  button:hover {background: #f50}
  section p {display: flex; gap: 12px; margin: 6px 0; overflow-wrap: anywhere}
  time, .quiet {flex: none; color: #a0a0a0}
  code {margin-left: auto; flex: none; color: #ffbe2e; font-size: 17px; user-select: all}
  output {position: fixed; bottom: 24px; left: 50%; translate: -50%; padding: 12px 20px; border-radius: 8px; background: #fff; color: #121212}
  output:empty {display: none}
  output.refused {background: #ff4150; color: #fff}`;

/**
 * This code sits in a template literal, so a backtick would end it and a dollar sign with a brace
 * would be evaluated on the server. Click handlers are attached once, to the buttons present at
 * load; a button inside the polled news would get none. `shown` starts undefined, so the first
 * poll replaces the news. Without `clearTimeout`, the timer of an earlier message would erase a
 * newer one too soon.
 */
const SCRIPT = `
  const [player, output, news] = ['select', 'output', '#news'].map(name => document.querySelector(name));
  let hiding, shown;
  for (const button of document.querySelectorAll('button')) {
    button.onclick = async () => {
      const answer = await fetch('/sandbox/' + button.value, {
        method: 'POST',
        headers: {'Content-Type': 'application/json'},
        body: JSON.stringify({playerId: player.value}),
      });
      const {message, errors} = await answer.json();
      output.className = answer.ok ? '' : 'refused';
      output.textContent = message ?? errors[0].message;
      clearTimeout(hiding);
      // Keep a message with a link on the page, so that the link can be copied.
      if (!message?.includes('://')) hiding = setTimeout(() => (output.textContent = ''), 6000);
    };
  }
  setInterval(async () => {
    const latest = await (await fetch('/sandbox/news')).text();
    // Update the page only after a change, so that selected text stays selected.
    if (latest !== shown) news.innerHTML = shown = latest;
  }, 1500);`;

/**
 * Only the title is escaped. `content` is inserted as HTML, so callers must escape any text in it.
 */
const renderCard = (title: string, content: string) =>
  `<section><h2>${escapeHtml(title)}</h2>${content}</section>`;

/**
 * Renders one card per group. A `Set` keeps insertion order, so cards follow the first button of
 * each group: buttons of the groups A, B, A give card A with two buttons, then card B with one.
 */
function renderButtonCards(buttons: readonly Button[]): string {
  const renderButton = ({path, label}: Button) =>
    `<button value="${escapeHtml(path)}">${escapeHtml(label)}</button>`;
  return [...new Set(buttons.map(({group}) => group))]
    .map(group =>
      renderCard(
        group,
        buttons
          .filter(button => button.group === group)
          .map(renderButton)
          .join(''),
      ),
    )
    .join('');
}

/**
 * Expects `entries` oldest first and shows the newest on top. With 10 entries, `slice` keeps
 * indexes 2 to 9, and index 9 comes first. `renderEntry` must return escaped HTML.
 */
function renderLatest<T>(
  entries: readonly T[],
  renderEntry: (entry: T) => [time: number, html: string],
) {
  // `slice` makes a copy, so `reverse` doesn't reorder the caller's list.
  const lines = entries.slice(-MAX_LATEST_ROWS).reverse().map(renderEntry);
  const renderLine = ([time, html]: [number, string]) =>
    `<p><time>${new Date(time).toTimeString().slice(0, 8)}</time>${html}</p>`;
  // Joining no lines gives an empty string, which is falsy, so the placeholder appears.
  return lines.map(renderLine).join('') || '<p class="quiet">Nothing yet</p>';
}

/**
 * The output must stay identical while there is no news, because the script compares it as text
 * with the previous answer. Adding the current time, for example, would replace the cards at every
 * poll and lose selected text.
 */
function renderNews({world, records}: Control): string {
  const mails = renderLatest(world.mails, ({sentAt, to, subject, code = ''}) => [
    sentAt,
    `${escapeHtml(`${subject} (to ${to})`)}<code>${escapeHtml(code)}</code>`,
  ]);
  // The kind has no entry until the first event is recorded, hence the empty list. The cast isn't
  // checked at run time. Only the last part of a type is shown: "a.b.c" becomes "c".
  const tracked = renderLatest((records.get('tracked-events') ?? []) as TrackedEvent[], event => [
    event.receivedAt,
    escapeHtml(event.type.split('.').at(-1) ?? ''),
  ]);
  return (
    renderCard('Sent emails', mails) +
    renderCard('Tracked events', `${tracked}<a href="/tracker">Show all</a>`)
  );
}

/**
 * The option's value is what the script sends as `playerId`, with which `addButton` looks up the
 * player. HTML allows the closing option tags to be omitted.
 */
const renderPlayerSelect = ({players}: World) =>
  `<select>${[...players.values()].map(({id, nickname}) => `<option value="${id}">${escapeHtml(nickname)}`).join('')}</select>`;

/**
 * The script comes last because it looks up its elements as soon as it runs. Its selector `#news`
 * must match the id of the second group of cards, whose content it replaces.
 */
const renderPage = (control: Control, appUrl?: string) => `<!doctype html>
<html lang="en"><meta charset="utf-8"><meta name="viewport" content="width=device-width">
<title>ZELVAN sandbox</title><link rel="icon" href="data:,">
<style>${STYLE}</style>
<header style="--cover: url(${control.world.pictures.getCoverUrl(GAMES.siege)})"><div>
  <h1>ZELVAN sandbox</h1>
  <p>Sign in to ${appUrl ? `<a href="${escapeHtml(appUrl)}" target="_blank">the app</a>` : 'the app'},
    then use these buttons to trigger events in it. <label>Your player: ${renderPlayerSelect(control.world)}</label></p>
</div></header>
<main>
  <div class="cards">${renderButtonCards(control.buttons)}</div>
  <div class="cards" id="news">${renderNews(control)}</div>
</main>
<output role="status"></output>
<script>${SCRIPT}</script></html>`;

/**
 * In milliseconds. The message derives its number from this, 15_000 / 1000 = 15, but the button's
 * label spells it out and must be changed along with it.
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
  // Lives as long as the sandbox's buttons. The first press uses seed 1, the next one seed 2, so
  // pressing again can bring up other formats, and the same number of presses after a restart
  // gives the same seed.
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
    // The only button here that uses the selected player; the other two ignore it.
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
  // The page reads the button list at each request, so buttons added after this call appear too.
  // The order of adding decides where this group's card stands.
  addFaultButtons(control);
  router.get('/', () => ({headers: HTML, body: renderPage(control, appUrl)}));
  // Uses the same renderer as the page, so the script swaps the cards for markup of the same
  // shape.
  router.get('/sandbox/news', () => ({headers: HTML, body: renderNews(control)}));
}
