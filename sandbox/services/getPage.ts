import type {ApiRequest} from '../http';

/** Returns the part of a list that the request's `offset` and `limit` select. */
export function getPage<T>(list: readonly T[], {query}: ApiRequest): T[] {
  const offset = Number(query.get('offset') ?? 0);
  return list.slice(offset, offset + Number(query.get('limit') ?? 10));
}
