import {escapeHtml, HTML} from '../html';
import type {Router} from '../http';
import type {World} from '../world/world';

/** Which versions of the app still work, and where its store pages are. */
export const APP_VERSIONS = {
  minimumVersion: '1.9.6',
  iosLink: 'itms-apps://apps.apple.com/app',
  iosId: 'id0000000000',
  androidLink: 'market://details',
  androidId: 'com.zelvan.app',
};

const PAGE_PATHS = [
  '/:language/shop',
  '/:language/shop/:game',
  '/:language/upgrade',
  '/:language/missions/:id',
  '/:language/settings/:page',
  '/help/*',
  '/survey',
  '/company/*',
];

/** Pages whose links players can share from the app. */
const SHARED_PAGES = [
  '/:language/inv/:code',
  '/:language/championship/*',
  '/:language/hub/*',
  '/:language/players/*',
  '/:language/organizers/*',
];

/** Adds the website's pages that the app links to. Most of them show only their own path. */
export function addWebsite(router: Router, world: World, appUrl = ''): void {
  router.get('/cdn/mobile/mobiledata/mobile-data.json', () => ({body: APP_VERSIONS}));
  for (const page of PAGE_PATHS) router.get(page, ({path}) => ({body: `The page ${path}`}));
  // Phones open these links in the app. Browsers load the page, so it contains a link to the app.
  for (const page of SHARED_PAGES) {
    router.get(page, ({path}) => {
      const appLink = `${appUrl}/?link=${encodeURIComponent(world.url + path)}`;
      return {
        headers: HTML,
        body: `<a href="${escapeHtml(appLink)}">Open this page in the app</a>`,
      };
    });
  }
}
