import {escapeHtml, HTML} from '../html';
import type {Router} from '../http';
import type {World} from '../world/world';

/** What the platform publishes of the app. */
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

/** Pages that players share from the app. */
const SHARED_PAGES = [
  '/:language/inv/:code',
  '/:language/championship/*',
  '/:language/hub/*',
  '/:language/players/*',
  '/:language/organizers/*',
];

/** The pages of the web site that the app links to. Most of them only show their own path. */
export function addWebsite(router: Router, world: World, appUrl = ''): void {
  router.get('/cdn/mobile/mobiledata/mobile-data.json', () => ({body: APP_VERSIONS}));
  for (const page of PAGE_PATHS) router.get(page, ({path}) => ({body: `The page ${path}`}));
  // A phone opens these links in the app. A browser doesn't, so the page links to the app.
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
