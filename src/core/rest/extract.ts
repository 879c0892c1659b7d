import type {AxiosResponse} from 'axios';
import {isRecord} from '#/core/records';
import {NoContentError, NotFoundError} from './errors';

// biome-ignore lint/suspicious/noExplicitAny: bodies are typed by the request that extracts them
type ApiFunction<A> = (args: A) => Promise<AxiosResponse<any>>;

/** A fetch function that resolves with the `payload` of the response body. */
export function extractPayload<A, R>(call: ApiFunction<A>): (args: A) => Promise<R> {
  return async args => (await call(args)).data?.payload;
}

/** A fetch function that resolves with the whole response body. */
export function extractData<A, R>(call: ApiFunction<A>): (args: A) => Promise<R> {
  return async args => (await call(args)).data;
}

/**
 * The same call, for an answer that means much when it is empty: what stands between phone and server
 * may say 200 with a text of its own or with nothing.
 */
export function requireObjectBody<A, D>(call: (args: A) => Promise<AxiosResponse<D>>) {
  return async (args: A): Promise<AxiosResponse<D>> => {
    const response = await call(args);
    if (response.status === 204) throw new NoContentError('The service has answered with nothing');
    if (!isRecord(response.data))
      throw new Error('Something has answered in the place of the service');
    return response;
  };
}

/**
 * As `extractPayload`, for one record that may not exist. An empty payload says that there is none, and
 * fails as a 404 does: taken for an answer, it would leave what is held.
 */
export function extractRecord<A, R>(call: ApiFunction<A>): (args: A) => Promise<R> {
  const extract = extractPayload<A, R | null | undefined>(requireObjectBody(call));
  return async args => {
    const record = await extract(args);
    if (!record || Object.keys(record).length === 0)
      throw new NotFoundError('There is no such record');
    return record;
  };
}

/** Calls one after another with the same arguments; the last one's result counts. */
export function seriesLast<A, R>(calls: readonly ((args: A) => Promise<R>)[]) {
  return async (args: A): Promise<R | undefined> => {
    let result: R | undefined;
    for (const call of calls) result = await call(args);
    return result;
  };
}
