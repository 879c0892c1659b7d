import {readdirSync} from 'node:fs';
import {join} from 'node:path';
import type {RouteParams, ScreenParams} from '#/navigation/routes/params';
import type {Sandbox} from '#sandbox/sandbox';

export type TextMatch = string | RegExp;

/** How the demo player comes to see a screen with real data. */
export interface Visit<Params = object | undefined> {
  /** May change the world first. All visits share one. */
  params?: (sandbox: Sandbox) => Params;
  /** The screens that lead to it, where it shows what they have loaded. */
  screensBelow?: {name: keyof ScreenParams; params?: object}[];
  /** A text, or a label for screen readers, that is there only once the data is. */
  shows?: TextMatch;
  /** Opens its tabs and sheets, in turn: what is pressed, and what shows then. */
  presses?: [press: TextMatch, shows: TextMatch][];
  /** Undoes what would get in the way of the next visit. */
  cleanUp?: (sandbox: Sandbox) => void;
}

/** What a file of `tests/visits` exports. A route may have several, also in several files. */
export type Visits = {
  [Name in keyof ScreenParams]?: Visit<RouteParams[Name]> | Visit<RouteParams[Name]>[];
};

export function getAllVisits(): [route: keyof ScreenParams, Visit][] {
  const folder = join(__dirname, 'visits');
  return readdirSync(folder)
    .flatMap(file => Object.entries(require(join(folder, file)).visits as Visits))
    .flatMap(([route, visits]) => [visits].flat().map(visit => [route, visit] as never));
}
