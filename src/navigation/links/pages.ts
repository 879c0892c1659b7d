import {parseZelvanLink, type WebPage} from '#/core/webSite';
import type {ScreenTarget} from '#/navigation/openScreen';

type Values = Record<string, string>;

interface Page extends Pick<ScreenTarget, 'screen' | 'within'> {
  /** The beginning of its path. ":name" takes a segment as the screen's param, "*" takes any. */
  path: string;
  /** A value of the query without which it is another page, and the param that gets it. */
  query?: readonly [name: string, param: string];
  /** For a screen whose params aren't just those named. */
  toParams?: (values: Values) => Values;
}

const postOf =
  (type: string) =>
  ({profile, id}: Values): Values => ({id: id as string, feedId: `${profile}_${type}`});

/** The pages of the web site that have a route in the app. The first that fits counts. */
export const PAGES: readonly Page[] = [
  {path: 'organizers/:id', screen: 'Organizer'},
  {path: 'players/:nickname', screen: 'User'},
  {path: 'players-modal/:nickname', screen: 'User'},
  {path: 'create-team', screen: 'CreateTeam'},
  {path: ':gameId/room/:matchId', within: 'MatchroomModal', screen: 'Matchroom'},
  {path: 'organizer/:profile/*/*/:id', screen: 'Post', toParams: postOf('organizer')},
  {path: 'user/:profile/*/*/:id', screen: 'Post', toParams: postOf('user')},
  {path: 'missions/:id', screen: 'Mission'},
  {path: 'championship/:id', screen: 'Championship'},
  {path: 'teams/:id', screen: 'Team'},
  {path: 'hub/:id', screen: 'Hub'},
  {path: 'inv/:inviteCode', within: 'MatchroomModal', screen: 'AcceptInvite'},
  {path: 'register-game/:id', within: 'GameLibraryNavigator', screen: 'CurrentGame'},
  {path: ':id/tournaments', within: 'GameLibraryNavigator', screen: 'CurrentGame'},
  {
    path: 'settings/account',
    query: ['verifyEmail', 'verifyCode'],
    within: 'Modal',
    screen: 'VerifyEmail',
  },
];

/** What a page's path and query hold for its screen; nothing when an address is another page's. */
function readValues({path, query}: Page, link: WebPage): Values | undefined {
  const values: Values = {};
  for (const [i, part] of path.split('/').entries()) {
    const segment = link.segments[i];
    if (!segment) return undefined;
    if (part.startsWith(':')) values[part.slice(1)] = segment;
    else if (part !== '*' && part !== segment) return undefined;
  }
  if (query) {
    const value = link.query.get(query[0]);
    if (!value) return undefined;
    values[query[1]] = value;
  }
  return values;
}

/** The screen that shows what an address of the web site shows, where the app has one. */
export function screenOfLink(url: string): ScreenTarget | undefined {
  const link = parseZelvanLink(url);
  if (!link) return undefined;
  for (const page of PAGES) {
    const values = readValues(page, link);
    if (values) {
      const {within, screen, toParams} = page;
      return {within, screen, params: toParams ? toParams(values) : values} as ScreenTarget;
    }
  }
  return undefined;
}
