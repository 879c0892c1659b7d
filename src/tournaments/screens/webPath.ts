import {encodePathSegment} from '#/core/rest/encodePathSegment';
import type {Championship} from '#/tournaments/data/championship/types';

/** A tournament's page on the web site. Whatever its organizer has named it stays one segment. */
export function webPathOf({id, name}: Championship): string {
  const last = name && !/^\.+$/.test(name) ? `/${encodePathSegment(name)}` : '';
  return `championship/${encodePathSegment(id)}${last}`;
}
