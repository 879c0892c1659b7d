import {encodePathSegment} from '#/core/rest/encodePathSegment';
import type {Championship} from '#/tournaments/data/championship/types';

/**
 * Returns the path of a tournament's page on the website. The name is encoded, and left out if it
 * consists only of dots, because it could otherwise lead to another page.
 */
export function getTournamentWebPath({id, name}: Championship): string {
  const nameSegment = name && !/^\.+$/.test(name) ? `/${encodePathSegment(name)}` : '';
  return `championship/${encodePathSegment(id)}${nameSegment}`;
}
