import type {ApiRequest} from '../http';

/** The part of a list that a call's `offset` and `limit` ask for. */
export function getPage<T>(list: readonly T[], {query}: ApiRequest): T[] {
  const offset = Number(query.get('offset') ?? 0);
  return list.slice(offset, offset + Number(query.get('limit') ?? 10));
}
