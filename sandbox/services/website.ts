import {escapeHtml, HTML} from '../html';
import type {Router} from '../http';
import type {World} from '../world/world';

/** What the platform publishes of the app. */
export const VERSIONS = {
  minimumVersion: '1.9.6',
  iosLink: 'itms-apps://apps.apple.com/app',
  iosId: 'id0000000000',
  androidLink: 'market://details',
  androidId: 'com.zelvan.app',
};

const PAGES = [
  '/:language/shop',
  '/:language/shop/:game',
  '/:language/upgrade',
  '/:language/missions/:id',
  '/:language/settings/:page',
  '/help/*',
  '/survey',
  '/company/*',
];

/** The pages outside the app that it leads to. Each says no more than where one is. */
export function addWebsite(router: Router, world: World, appUrl = ''): void {
  router.get('/cdn/mobile/mobiledata/mobile-data.json', () => ({body: VERSIONS}));
  for (const page of PAGES) router.get(page, ({path}) => ({body: `The page ${path}`}));
  // A phone would open the app by itself. A browser is shown the way.
  router.get('/:language/inv/:code', ({path}) => {
    const inApp = `${appUrl}/?link=${encodeURIComponent(world.url + path)}`;
    return {
      headers: HTML,
      body: `<a href="${escapeHtml(inApp)}">Open this invitation in the app</a>`,
    };
  });
}
