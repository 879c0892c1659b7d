import {encodePathSegment} from '#/core/rest/encodePathSegment';
import type {Championship} from '#/tournaments/data/championship/types';

/** A tournament's page on the web site. Whatever its organizer has named it stays one segment. */
export function getTournamentWebPath({id, name}: Championship): string {
  const nameSegment = name && !/^\.+$/.test(name) ? `/${encodePathSegment(name)}` : '';
  return `championship/${encodePathSegment(id)}${nameSegment}`;
}
