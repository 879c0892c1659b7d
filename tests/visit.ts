import {readdirSync} from 'node:fs';
import {join, parse} from 'node:path';
import type {RouteParams, ScreenParams} from '#/navigation/routes/params';
import type {Sandbox} from '#sandbox/sandbox';

export type TextMatch = string | RegExp;

/** Describes how tests open a screen with real data as the demo player. */
export interface Visit<Params = object | undefined> {
  /** Returns the params of the route. May change the sandbox, which is the same for all visits. */
  params?: (sandbox: Sandbox) => Params;
  /** The screens below the opened screen, if it needs data that they have loaded. */
  screensBelow?: {name: keyof ScreenParams; params?: object}[];
  /** A text or accessibility label that is visible only after the data has loaded. */
  shows?: TextMatch;
  /** How long the screen ignores presses after it has opened. */
  pauseMs?: number;
  /**
   * Tabs or buttons to press one after another, each with a text that is visible afterwards. If a
   * press opens a dialog, another one must close the dialog.
   */
  presses?: [press: TextMatch, shows: TextMatch][];
  /** Reverts changes that would affect the next visits. */
  cleanUp?: (sandbox: Sandbox) => void;
}

/** The export of a file in `tests/visits`. A route can have visits in several files. */
export type Visits = {
  [Name in keyof ScreenParams]?: Visit<RouteParams[Name]> | Visit<RouteParams[Name]>[];
};

/** Returns all visits. The area is the name of their file without its extension. */
export function getAllVisits(): [route: keyof ScreenParams, Visit, area: string][] {
  const folder = join(__dirname, 'visits');
  return readdirSync(folder).flatMap(file =>
    Object.entries(require(join(folder, file)).visits as Visits).flatMap(([route, visits]) =>
      [visits].flat().map(visit => [route, visit, parse(file).name] as never),
    ),
  );
}
