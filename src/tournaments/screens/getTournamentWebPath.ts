import {encodePathSegment} from '#/core/rest/encodePathSegment';
import type {Championship} from '#/tournaments/data/championship/types';

/**
 * Returns the path of a tournament's page on the website. A name that consists only of dots is left
 * out, because the browser would read ".." as the parent page.
 */
export function getTournamentWebPath({id, name}: Championship): string {
  const nameSegment = name && !/^\.+$/.test(name) ? `/${encodePathSegment(name)}` : '';
  return `championship/${encodePathSegment(id)}${nameSegment}`;
}
