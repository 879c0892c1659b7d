import type {AxiosResponse} from 'axios';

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

/** Calls one after another with the same arguments; the last one's result counts. */
export function seriesLast<A, R>(calls: readonly ((args: A) => Promise<R>)[]) {
  return async (args: A): Promise<R | undefined> => {
    let result: R | undefined;
    for (const call of calls) result = await call(args);
    return result;
  };
}
