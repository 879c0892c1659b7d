import type {AxiosResponse} from 'axios';
import {isRecord} from '#/core/records';
import {NoContentError, NotFoundError} from './errors';

// biome-ignore lint/suspicious/noExplicitAny: each request defines the type of its body
type ApiFunction<A> = (args: A) => Promise<AxiosResponse<any>>;

/** Wraps a request so that it resolves with the `payload` of the response body. */
export function extractPayload<A, R>(call: ApiFunction<A>): (args: A) => Promise<R> {
  return async args => (await call(args)).data?.payload;
}

/** Wraps a request so that it resolves with the whole response body. */
export function extractData<A, R>(call: ApiFunction<A>): (args: A) => Promise<R> {
  return async args => (await call(args)).data;
}

/**
 * Wraps a request so that it fails if the response isn't a JSON object. A proxy can return status
 * 200 with an empty body or its own text. Callers would mistake that for an empty result.
 */
export function requireObjectBody<A, D>(call: (args: A) => Promise<AxiosResponse<D>>) {
  return async (args: A): Promise<AxiosResponse<D>> => {
    const response = await call(args);
    if (response.status === 204) throw new NoContentError('The response has no body');
    if (!isRecord(response.data)) throw new Error('The response is not a JSON object');
    return response;
  };
}

/**
 * Like `extractPayload`, but throws a `NotFoundError` if the payload is empty. Otherwise the
 * request would count as successful, and the deleted record would stay in the cache.
 */
export function extractRecord<A, R>(call: ApiFunction<A>): (args: A) => Promise<R> {
  const extract = extractPayload<A, R | null | undefined>(requireObjectBody(call));
  return async args => {
    const record = await extract(args);
    if (!record || Object.keys(record).length === 0)
      throw new NotFoundError('The record does not exist');
    return record;
  };
}

/** Sends the requests one after another with the same arguments, and returns the last result. */
export function seriesLast<A, R>(calls: readonly ((args: A) => Promise<R>)[]) {
  return async (args: A): Promise<R | undefined> => {
    let result: R | undefined;
    for (const call of calls) result = await call(args);
    return result;
  };
}
