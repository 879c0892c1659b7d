/*
 * Sends the requests that manage flags and the user segments next to them, and names the constants
 * for flag rules. Each function returns the endpoint's result as it is, so callers handle failures
 * themselves. Ids go through `encodePathSegment` before they become part of a path.
 */
import {encodePathSegment} from '#/core/rest/encodePathSegment';
import zelvanApi from '#/core/rest/zelvanApi';

const endpoint = zelvanApi.createEndpoint('/flags/v1');

/**
 * Accepts any keys, so the compiler won't catch a misspelled parameter or body field.
 */
type Fields = Record<string, unknown>;

/** The rules of a flag use these operators to compare a property of the user with given values. */
export const ConstraintType = {
  In: 'IN',
  Eq: 'EQ',
  Notin: 'NIN',
  Noteq: 'NOTEQ',
  Any: 'ANY',
  Has: 'HAS',
  Hasnot: 'HAS_NOT',
  Gt: 'GT',
  Gte: 'GTE',
  Lt: 'LT',
  Lte: 'LTE',
} as const;

export const Operator = {And: 'AND', Or: 'OR'} as const;

export const ConstraintProperty = {
  Id: 'id',
  Country: 'country',
  Games: 'games',
  MatchesCount: 'matches_count',
  Verified: 'verified',
  Tags: 'tags',
  ActivatedAt: 'activated_at',
  IsAnonymous: 'is_anonymous',
} as const;

export const getFlagList = (params: Fields) => endpoint.get('/flag', {params});
export const getFlag = (id: string) => endpoint.get(`/flag/${encodePathSegment(id)}`);
export const createFlag = (flag: Fields) => endpoint.post('/flag', flag);
/**
 * The id is sent twice, in the path and within the body, because the whole `flag` object is the
 * patch.
 */
export const updateFlag = (flag: Fields & {id: string}) =>
  endpoint.patch(`/flag/${encodePathSegment(flag.id)}`, flag);
export const deleteFlag = (id: string) => endpoint.delete(`/flag/${encodePathSegment(id)}`);

export const getSegments = (params: Fields) => endpoint.get('/segment', {params});
export const createSegment = (segment: Fields) => endpoint.post('/segment', segment);
/**
 * Unlike `updateFlag`, this is a PUT, which by HTTP's rules replaces the resource, so pass the
 * complete segment rather than just the changed fields.
 */
export const updateSegment = (id: string, segment: Fields) =>
  endpoint.put(`/segment/${encodePathSegment(id)}`, segment);
export const deleteSegment = (id: string) => endpoint.delete(`/segment/${encodePathSegment(id)}`);
