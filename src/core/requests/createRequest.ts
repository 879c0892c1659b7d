import isEqual from 'fast-deep-equal';
import type {RootState} from '#/app/rootReducer';
import {selectGapCount} from '#/core/device/gaps';
import {callWithSecrets, splitSecrets} from '#/core/rest/secrets';
import {currentSession} from '#/core/store/session';
import {clientTimeNow} from '#/core/time/clock';
import {pauseAfterFailure} from '#/core/time/decayer';
import {hashRequestArgs} from './requestArgs';
import {
  type ActionCreator,
  type DomainState,
  type Pagination,
  RequestActionTypes,
  type RequestCommand,
  type RequestOptions,
  type RequestRecord,
  RequestStatus,
} from './types';

/** How long a loaded result counts as fresh unless a request says otherwise. */
export const defaultStaleTime = 300_000;

export interface CreateRequestOptions<A, R> {
  defaultOptions?: RequestOptions;
  /** Replaces the hash of the arguments, which otherwise stand in clear text in the request id. */
  hashArguments?: (args: A) => string;
  totalCountSelector?: (result: R) => unknown;
  hasMoreSelector?: (args: A, result: R) => unknown;
}

// The compiler checks the options once before it knows the arguments, which are `void` then.
type ArgName<A> = [A] extends [object] ? keyof A : string;

export interface WriteOptions<A> extends Pick<CreateRequestOptions<A, unknown>, 'hashArguments'> {
  /** Passwords, codes and tokens: they are sent, and stand in no request id, action or report. */
  secretArgs?: readonly NoInfer<ArgName<A>>[] | 'all';
}

/** The write of each domain that began last, while it is under way. */
const latestWrites = new Map<string, {event: string; args: unknown}>();

/** A read under way. */
interface Reading {
  /** After how many gaps it began. */
  gaps: number;
  /** Nothing can have changed since it was sent. */
  isJustSent: boolean;
  end: Promise<void>;
  /** The one that follows it, for all who ask meanwhile and whom its answer doesn't serve. */
  next?: Promise<void>;
  isNextAwaited?: boolean;
}

/** Whether the answer that is on its way serves who asks now. */
function countsFor(reading: Reading, {force, anew}: RequestOptions, gaps: number): boolean {
  if (anew) return reading.isJustSent;
  // One that began before the last gap may lack what has changed in it.
  return !force || reading.gaps === gaps;
}

function freshFor({status, failures}: RequestRecord, options?: RequestOptions): number {
  if (status === RequestStatus.Loaded) return options?.staleTime ?? defaultStaleTime;
  // What no player has asked for leaves a service that refuses it in peace, ever longer.
  return options?.quiet && failures ? pauseAfterFailure(failures - 1) : 0;
}

export function isCacheHit(record: RequestRecord | undefined, options?: RequestOptions): boolean {
  if (options?.force || options?.anew || !record) return false;
  const age = clientTimeNow() - (record.lastRequested ?? 0);
  // A result from the future is of unknown age: the phone's clock has been set back.
  return age >= 0 && age < freshFor(record, options);
}

function getPagination(args: unknown): Pagination | undefined {
  if (typeof args !== 'object' || args === null) return undefined;
  if (Array.isArray(args) || args instanceof Date || args instanceof Error) return undefined;
  const {limit, offset} = args as Pagination;
  return limit || offset ? {limit, offset} : undefined;
}

function withType<T, P extends unknown[]>(type: string, create: (...args: P) => T) {
  return Object.assign(create, {type}) as ActionCreator<T, P>;
}

/**
 * Turns a fetch function into a request of one domain. Dispatching it fetches at most once at a
 * time for the same arguments, and not at all while the last result is fresh. Its outcome is in
 * the domain's slice, never in the promise.
 */
export function createRequest<A = void, R = unknown>(
  domain: string,
  event: string,
  fetchResult: (args: A) => Promise<R>,
  options: CreateRequestOptions<A, R> = {},
): RequestCommand<A, R> {
  return createCommand(domain, event, fetchResult, options);
}

/**
 * A request that changes something. It is sent every time, whatever is held and whatever options its
 * caller gives. Only a double tap, the very same write while it is under way, is sent once.
 */
export function createWrite<A = void, R = unknown>(
  domain: string,
  event: string,
  send: (args: A) => Promise<R>,
  options: WriteOptions<A> = {},
): RequestCommand<A, R> {
  return createCommand(domain, event, send, {...options, isWrite: true});
}

function createCommand<A, R>(
  domain: string,
  event: string,
  fetchResult: (args: A) => Promise<R>,
  options: CreateRequestOptions<A, R> & WriteOptions<A> & {isWrite?: boolean},
): RequestCommand<A, R> {
  const {defaultOptions, hashArguments, totalCountSelector, hasMoreSelector} = options;
  const {isWrite = false, secretArgs} = options;
  const split = (args: A) =>
    secretArgs ? splitSecrets(args, secretArgs) : {open: args, secrets: undefined};
  const typeOf = (stage: string) => `${domain}/${event}/${stage}`;

  const request = withType(
    typeOf(RequestActionTypes.Pending),
    (id: string, args: A, pagination?: Pagination, isQuiet?: boolean) => ({
      type: typeOf(RequestActionTypes.Pending),
      meta: {request: {id, pagination, args, ...(isQuiet && {isQuiet})}},
    }),
  );
  const awaited = withType(typeOf('awaited'), (id: string, args: A) => ({
    type: typeOf('awaited'),
    meta: {request: {id, args}},
  }));
  const success = withType(
    typeOf(RequestActionTypes.Succeeded),
    (id: string, payload: R, args: A, pagination?: Pagination) => ({
      type: typeOf(RequestActionTypes.Succeeded),
      payload,
      meta: {request: {id, args, ...(pagination && {pagination})}},
    }),
  );
  const failure = withType(
    typeOf(RequestActionTypes.Failed),
    (id: string, payload: unknown, args: A) => ({
      type: typeOf(RequestActionTypes.Failed),
      payload,
      error: true as const,
      meta: {request: {id, args}},
    }),
  );

  function selectDomain(state: unknown): DomainState {
    const slice = (state as Record<string, DomainState | undefined>)[domain];
    if (!slice) throw new Error(`${domain} is not a domain`);
    return slice;
  }

  function getRequestIdAndPagination(args: A | Error | undefined) {
    if (args instanceof Error) return {requestId: event};
    const {open} = split(args as A);
    const hash = hashArguments ? hashArguments(open) : hashRequestArgs(open);
    return {requestId: hash ? `${event}/${hash}` : event, pagination: getPagination(args)};
  }

  function extendPagination(pagination: Pagination | undefined, args: A, result: R) {
    const totalCount = totalCountSelector?.(result);
    const hasMore = hasMoreSelector?.(args, result);
    return typeof totalCount === 'number' || typeof hasMore === 'boolean'
      ? {
          ...pagination,
          ...(typeof totalCount === 'number' && {totalCount}),
          ...(typeof hasMore === 'boolean' && {hasMore}),
        }
      : pagination;
  }

  const underWay = new Map<string, Reading>();

  const command = (...parameters: [args?: A, callOptions?: RequestOptions]) => {
    const args = parameters[0] as A;
    const options = {...defaultOptions, ...(parameters.length === 2 ? parameters[1] : undefined)};
    return async (dispatch: (action: unknown) => unknown, getState: () => unknown) => {
      const slice = selectDomain(getState());
      const {requestId, pagination} = getRequestIdAndPagination(args);
      // A slice without request records runs its requests all the same, it just remembers none.
      const record = slice.requests?.[requestId];
      const session = currentSession();
      const gaps = selectGapCount(getState() as RootState);
      const call = {event, args};
      const isRepeat = !isWrite || isEqual(latestWrites.get(domain), call);
      if (isRepeat && record?.status === RequestStatus.Loading) {
        if (record.shown && !options.quiet) dispatch(awaited(requestId, split(args).open));
        const older = underWay.get(requestId);
        if (!older || countsFor(older, options, gaps)) return;
        older.isNextAwaited ||= !options.quiet;
        older.next ??= older.end.then(async () => {
          if (session !== currentSession()) return;
          const {failures, shown} = selectDomain(getState()).requests?.[requestId] ?? {};
          // Whoever was waiting for one that has failed waits on.
          const isAwaited = older.isNextAwaited || Boolean(failures && !shown);
          await dispatch(command(args, {force: true, quiet: !isAwaited}));
        });
        await older.next;
        return;
      }
      if (isWrite) latestWrites.set(domain, call);
      else if (isCacheHit(record, options)) return;

      const run = async () => {
        const {open, secrets} = split(args);
        try {
          dispatch(request(requestId, open, pagination, options.quiet));
          const result = await (secrets
            ? callWithSecrets(secrets, () => fetchResult(args))
            : fetchResult(args));
          if (session !== currentSession()) return;
          const extended = extendPagination(pagination, args, result);
          dispatch(success(requestId, result, open, extended));
        } catch (error) {
          if (session === currentSession()) dispatch(failure(requestId, error, open));
        } finally {
          if (latestWrites.get(domain) === call) latestWrites.delete(domain);
        }
      };
      const end = run();
      if (!isWrite) {
        const reading: Reading = {gaps, end, isJustSent: true};
        underWay.set(requestId, reading);
        queueMicrotask(() => {
          reading.isJustSent = false;
        });
      }
      await end.finally(() => {
        if (underWay.get(requestId)?.end === end) underWay.delete(requestId);
      });
    };
  };

  return Object.assign(command, {
    domain,
    event,
    isWrite,
    defaultOptions,
    getRequestIdAndPagination,
    selectDomain,
    request,
    awaited,
    success,
    failure,
  }) as RequestCommand<A, R>;
}
