const find = selector => document.querySelector(selector);
const [frame, controls, cards] = ['iframe', '.controls', '.cards'].map(find);
const [player, avatar, output] = ['select', '.player img', 'output'].map(find);

if (frame) {
  // Chromium warns about permissions that it doesn't know, such as this one on Linux.
  if (navigator.share) frame.allow += '; web-share *';
  // After a reload, setting `src` would add an entry to the browser's history.
  frame.contentWindow.location.replace(frame.dataset.src);
}

// A click on a button leaves the focus in the app, so that typing continues there.
controls.addEventListener('mousedown', event => {
  if (!event.target.closest('select, a, p, output')) event.preventDefault();
});

// A click selects the whole code of an email. With `user-select: all`, a double click would select
// nothing in Firefox.
controls.addEventListener('click', ({target}) => {
  if (target.matches('code')) getSelection().selectAllChildren(target);
});

const cookieName = `player${location.port}`;
let shownOption;

/** The login page sets this cookie, so the selected player follows each sign-in of this browser. */
function selectSignedInPlayer() {
  const [, id] = document.cookie.match(`\\b${cookieName}=([\\w-]+)`) ?? [];
  const option = player.querySelector(`[value="${id}"]`) ?? player.options[0];
  if (option === shownOption) return;
  shownOption = option;
  option.selected = true;
  avatar.src = option.dataset.avatar;
}
player.onchange = () => {
  // biome-ignore lint/suspicious/noDocumentCookie: `cookieStore` is missing at the network address
  document.cookie = `${cookieName}=${player.value}; path=/; max-age=31536000`;
  selectSignedInPlayer();
};
selectSignedInPlayer();

let hiding;
function showMessage(message, isRefused) {
  output.className = isRefused ? 'refused' : '';
  output.textContent = message;
  clearTimeout(hiding);
  // Keep a message with a link on the page, so that the link can be copied.
  if (!message.includes('://')) hiding = setTimeout(() => showMessage(''), 6000);
}

for (const button of document.querySelectorAll('button')) {
  button.onclick = async () => {
    try {
      const response = await fetch(`/sandbox/${button.value}`, {
        method: 'POST',
        headers: {'Content-Type': 'application/json'},
        body: JSON.stringify({playerId: player.value}),
      });
      const {message, errors} = await response.json();
      showMessage(message ?? errors[0].message, !response.ok);
    } catch {
      showMessage("The sandbox doesn't respond. Is it still running?", true);
    }
  };
}

setInterval(async () => {
  selectSignedInPlayer();
  // While the sandbox restarts, this request fails. Try again later.
  const response = await fetch('/sandbox/news').catch(() => undefined);
  if (!response) return;
  const {body} = new DOMParser().parseFromString(await response.text(), 'text/html');
  for (const {id, innerHTML} of body.children) {
    const card = document.getElementById(id);
    // Update a card only after a change, so that a selected code stays selected.
    if (card.innerHTML !== innerHTML) card.innerHTML = innerHTML;
  }
}, 1500);

const MIN_COLUMN_WIDTH = 232;
const MAX_COLUMNS = 4;
const sections = [...cards.children];

/** Puts each card into the shortest column, because CSS would leave gaps between the cards. */
function arrangeCards() {
  const fittingColumns = Math.floor(cards.clientWidth / MIN_COLUMN_WIDTH);
  const count = Math.max(1, Math.min(fittingColumns, MAX_COLUMNS));
  if (count === cards.querySelectorAll(':scope > div').length) return;
  const columns = Array.from({length: count}, () => document.createElement('div'));
  cards.replaceChildren(...columns);
  for (const section of sections) {
    const heights = columns.map(column => column.offsetHeight);
    columns[heights.indexOf(Math.min(...heights))].append(section);
  }
}
new ResizeObserver(arrangeCards).observe(cards);
