import {parseZelvanLink, type WebPage} from '#/core/webSite';
import type {ScreenTarget} from '#/navigation/openScreenFromOutside';

type PageParams = Record<string, string>;

interface LinkedPage extends Pick<ScreenTarget, 'screen' | 'parentNavigator'> {
  /**
   * The beginning of the page's path. A segment such as ":id" becomes a param, and "*" matches any
   * segment.
   */
  path: string;
  /** The URL must have a query parameter called `name`. Its value becomes the screen's `param`. */
  query?: readonly [name: string, param: string];
  /**
   * Creates the screen's params from the values in the URL. By default, the values are the params.
   */
  toParams?: (params: PageParams) => PageParams;
}

const createPostParams =
  (type: string) =>
  ({profile, id}: PageParams): PageParams => ({id: id as string, feedId: `${profile}_${type}`});

/** The website's pages that have a screen in the app. The first matching page is used. */
export const PAGES: readonly LinkedPage[] = [
  {path: 'organizers/:id', screen: 'Organizer'},
  {path: 'players/:nickname', screen: 'User'},
  {path: 'players-modal/:nickname', screen: 'User'},
  {path: 'create-team', screen: 'CreateTeam'},
  {path: ':gameId/room/:matchId', parentNavigator: 'MatchroomModal', screen: 'Matchroom'},
  {path: 'organizer/:profile/*/*/:id', screen: 'Post', toParams: createPostParams('organizer')},
  {path: 'user/:profile/*/*/:id', screen: 'Post', toParams: createPostParams('user')},
  {path: 'missions/:id', screen: 'Mission'},
  {path: 'championship/:id', screen: 'Championship'},
  {path: 'teams/:id', screen: 'Team'},
  {path: 'hub/:id', screen: 'Hub'},
  {path: 'inv/:inviteCode', parentNavigator: 'MatchroomModal', screen: 'AcceptInvite'},
  {path: 'register-game/:id', parentNavigator: 'GameLibraryNavigator', screen: 'CurrentGame'},
  {path: ':id/tournaments', parentNavigator: 'GameLibraryNavigator', screen: 'CurrentGame'},
  {
    path: 'settings/account',
    query: ['verifyEmail', 'verifyCode'],
    parentNavigator: 'Modal',
    screen: 'VerifyEmail',
  },
];

/** Returns the params from the link's path and query, or undefined if the page doesn't match. */
function matchPage({path, query}: LinkedPage, link: WebPage): PageParams | undefined {
  const params: PageParams = {};
  for (const [i, expectedSegment] of path.split('/').entries()) {
    const segment = link.segments[i];
    if (!segment) return undefined;
    if (expectedSegment.startsWith(':')) params[expectedSegment.slice(1)] = segment;
    else if (expectedSegment !== '*' && expectedSegment !== segment) return undefined;
  }
  if (query) {
    const [name, param] = query;
    const value = link.query.get(name);
    if (!value) return undefined;
    params[param] = value;
  }
  return params;
}

/** Returns the screen that corresponds to a URL of the website, if there is one. */
export function getScreenForUrl(url: string): ScreenTarget | undefined {
  const link = parseZelvanLink(url);
  if (!link) return undefined;
  for (const page of PAGES) {
    const params = matchPage(page, link);
    if (params) {
      const {parentNavigator, screen, toParams} = page;
      return {
        parentNavigator,
        screen,
        params: toParams ? toParams(params) : params,
      } as ScreenTarget;
    }
  }
  return undefined;
}
