/*
 * Serves simple HTML pages for website addresses, plus the JSON with the app versions. Two tables
 * map route patterns to titles, and `addPage` turns each entry into a route whose handler renders
 * the same layout with a button to the app. For pages that have a screen in the app, the button
 * passes on the address of the requested page. The video and news pages are registered one by one
 * because they have content of their own.
 */
import {escapeHtml, HTML, renderPageStart} from '../html';
import type {Router} from '../http';
import {RELEASE_NOTES} from '../world/feed/seed';
import type {World} from '../world/world';

/** Which versions of the app still work, and where its store pages are. */
export const APP_VERSIONS = {
  minimumVersion: '1.9.6',
  iosLink: 'itms-apps://apps.apple.com/app',
  iosId: 'id0000000000',
  androidLink: 'market://details',
  androidId: 'com.zelvan.app',
};

/** The titles of the pages that have a screen in the app, which players can share. */
const PAGES_WITH_SCREEN = {
  '/:language/inv/:code': 'You are invited',
  '/:language/championship/*': 'A tournament',
  '/:language/hub/*': 'A hub',
  '/:language/missions/:id': 'A mission',
  '/:language/players/*': 'A player',
  '/:language/organizers/*': 'An organizer',
  '/:language/user/:id/:name/posts/:post': 'A post',
  '/:language/organizer/:id/:name/posts/:post': 'A post',
};

/** The titles of the pages that exist only on the website. */
const OTHER_PAGES = {
  '/:language/shop': 'Shop',
  '/:language/shop/:game': 'Shop',
  '/:language/upgrade': 'Memberships',
  '/:language/settings/:page': 'Settings',
  '/help/*': 'Help center',
  '/survey': 'Survey',
  '/company/*': 'About the company',
};

const STYLE = `
  body {margin: 0; min-height: 100vh; display: grid; place-content: center; background: #121212;
    color: #fff; font: 16px/1.5 system-ui}
  main {box-sizing: border-box; width: min(600px, 100vw); padding: 24px}
  h1 {margin: 0; line-height: 1.2}
  img, video {width: 100%; border-radius: 8px}
  a {display: inline-block; padding: 12px 20px; border-radius: 4px; background: #f50; color: #fff;
    font-weight: 600; text-decoration: none}`;

/**
 * Puts `title` and `content` into the page as HTML without escaping them, so callers must pass
 * fixed markup or escape text first, as the release notes do.
 */
const renderPage = (
  title: string,
  content: string,
  appLink: string,
) => `${renderPageStart(`${title} · ZELVAN`)}<style>${STYLE}</style>
<main><h1>${title}</h1>${content}<a href="${escapeHtml(appLink)}">Open the app</a></main></html>`;

/** Adds the website's pages to which the app and the sandbox's data link. */
export function addWebsite(router: Router, world: World, appUrl = ''): void {
  router.get('/cdn/mobile/mobiledata/mobile-data.json', () => ({body: APP_VERSIONS}));

  const addPage = (path: string, title: string, content: string, hasScreen = false) =>
    router.get(path, request => {
      // The address is encoded to fit into one query parameter: the path `/en/hub/7` becomes
      // `%2Fen%2Fhub%2F7` after the encoded `world.url`. Without a screen the button leads to the
      // root of `appUrl`.
      const link = hasScreen ? `?link=${encodeURIComponent(world.url + request.path)}` : '';
      return {headers: HTML, body: renderPage(title, content, `${appUrl}/${link}`)};
    });

  for (const [path, title] of Object.entries(PAGES_WITH_SCREEN))
    addPage(path, title, '<p>On a phone, this link opens the app.</p>', true);
  for (const [path, title] of Object.entries(OTHER_PAGES))
    addPage(path, title, '<p>The sandbox has no content for this page.</p>');
  const video = '<p><video src="/cdn/highlight.mp4" controls playsinline></video></p>';
  addPage('/videos/:id', 'A video', video);
  addPage('/:language/videos/:id', 'A video', video);
  const photo = `<p><img src="${world.pictures.getPhotoUrl('season')}" alt=""></p>`;
  // Blank lines separate the paragraphs. The first one is skipped, so `A`, `B` and `C` give a page
  // with `B` and `C`.
  const [, ...paragraphs] = RELEASE_NOTES.split('\n\n').map(text => `<p>${escapeHtml(text)}</p>`);
  addPage('/:language/news/season', 'The new season begins on Monday', photo + paragraphs.join(''));
}
