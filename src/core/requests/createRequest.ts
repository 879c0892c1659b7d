import isEqual from 'fast-deep-equal';
import type {RootState} from '#/app/rootReducer';
import {selectResumeCount} from '#/core/device/resumeCount';
import {callWithSecrets, splitSecrets} from '#/core/rest/secrets';
import {getSessionNumber} from '#/core/store/session';
import {getRefetchDelay} from '#/core/time/backoff';
import {clientTimeNow} from '#/core/time/clock';
import {hashRequestArgs} from './requestArgs';
import {
  type ActionCreator,
  type DomainState,
  type Pagination,
  RequestActionTypes,
  type RequestOptions,
  type RequestRecord,
  RequestStatus,
  type RequestThunk,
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

export interface MutationOptions<A>
  extends Pick<CreateRequestOptions<A, unknown>, 'hashArguments'> {
  /** Passwords, codes and tokens: they are sent, and stand in no request id, action or report. */
  secretArgs?: readonly NoInfer<ArgName<A>>[] | 'all';
}

/** The write of each domain that began last, while it is under way. */
const latestMutations = new Map<string, {event: string; args: unknown}>();

/** A read under way. */
interface InFlightRequest {
  /** After how many gaps it began. */
  resumeCount: number;
  /** Nothing can have changed since it was sent. */
  isSentInThisTick: boolean;
  completion: Promise<void>;
  /** The one that follows it, for all who ask meanwhile and whom its answer doesn't serve. */
  nextRequest?: Promise<void>;
  isNextAwaited?: boolean;
}

/** Whether the answer that is on its way serves who asks now. */
function canReuseInFlight(
  inFlight: InFlightRequest,
  {force, forceNew}: RequestOptions,
  resumeCount: number,
): boolean {
  if (forceNew) return inFlight.isSentInThisTick;
  // One that began before the last gap may lack what has changed in it.
  return !force || inFlight.resumeCount === resumeCount;
}

function getFreshDuration({status, failureCount}: RequestRecord, options?: RequestOptions): number {
  if (status === RequestStatus.Loaded) return options?.staleTime ?? defaultStaleTime;
  // What no player has asked for leaves a service that refuses it in peace, ever longer.
  return options?.isBackground && failureCount ? getRefetchDelay(failureCount - 1) : 0;
}

export function isCacheHit(record: RequestRecord | undefined, options?: RequestOptions): boolean {
  if (options?.force || options?.forceNew || !record) return false;
  const age = clientTimeNow() - (record.lastRequested ?? 0);
  // A result from the future is of unknown age: the phone's clock has been set back.
  return age >= 0 && age < getFreshDuration(record, options);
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
): RequestThunk<A, R> {
  return createRequestThunk(domain, event, fetchResult, options);
}

/**
 * A request that changes something. It is sent every time, whatever is held and whatever options its
 * caller gives. Only a double tap, the very same write while it is under way, is sent once.
 */
export function createMutation<A = void, R = unknown>(
  domain: string,
  event: string,
  send: (args: A) => Promise<R>,
  options: MutationOptions<A> = {},
): RequestThunk<A, R> {
  return createRequestThunk(domain, event, send, {...options, isMutation: true});
}

function createRequestThunk<A, R>(
  domain: string,
  event: string,
  fetchResult: (args: A) => Promise<R>,
  options: CreateRequestOptions<A, R> & MutationOptions<A> & {isMutation?: boolean},
): RequestThunk<A, R> {
  const {defaultOptions, hashArguments, totalCountSelector, hasMoreSelector} = options;
  const {isMutation = false, secretArgs} = options;
  const splitArgs = (args: A) =>
    secretArgs ? splitSecrets(args, secretArgs) : {publicArgs: args, secrets: undefined};
  const getActionType = (stage: string) => `${domain}/${event}/${stage}`;

  const request = withType(
    getActionType(RequestActionTypes.Pending),
    (id: string, args: A, pagination?: Pagination, isBackground?: boolean) => ({
      type: getActionType(RequestActionTypes.Pending),
      meta: {request: {id, pagination, args, ...(isBackground && {isBackground})}},
    }),
  );
  const movedToForeground = withType(getActionType('awaited'), (id: string, args: A) => ({
    type: getActionType('awaited'),
    meta: {request: {id, args}},
  }));
  const success = withType(
    getActionType(RequestActionTypes.Succeeded),
    (id: string, payload: R, args: A, pagination?: Pagination) => ({
      type: getActionType(RequestActionTypes.Succeeded),
      payload,
      meta: {request: {id, args, ...(pagination && {pagination})}},
    }),
  );
  const failure = withType(
    getActionType(RequestActionTypes.Failed),
    (id: string, payload: unknown, args: A) => ({
      type: getActionType(RequestActionTypes.Failed),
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
    const {publicArgs} = splitArgs(args as A);
    const hash = hashArguments ? hashArguments(publicArgs) : hashRequestArgs(publicArgs);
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

  const inFlightRequests = new Map<string, InFlightRequest>();

  const thunk = (...parameters: [args?: A, callOptions?: RequestOptions]) => {
    const args = parameters[0] as A;
    const options = {...defaultOptions, ...(parameters.length === 2 ? parameters[1] : undefined)};
    return async (dispatch: (action: unknown) => unknown, getState: () => unknown) => {
      const slice = selectDomain(getState());
      const {requestId, pagination} = getRequestIdAndPagination(args);
      // A slice without request records runs its requests all the same, it just remembers none.
      const record = slice.requests?.[requestId];
      const session = getSessionNumber();
      const resumeCount = selectResumeCount(getState() as RootState);
      const currentCall = {event, args};
      const canShareInFlight = !isMutation || isEqual(latestMutations.get(domain), currentCall);
      if (canShareInFlight && record?.status === RequestStatus.Loading) {
        if (record.shownToViews && !options.isBackground)
          dispatch(movedToForeground(requestId, splitArgs(args).publicArgs));
        const inFlight = inFlightRequests.get(requestId);
        if (!inFlight || canReuseInFlight(inFlight, options, resumeCount)) return;
        inFlight.isNextAwaited ||= !options.isBackground;
        inFlight.nextRequest ??= inFlight.completion.then(async () => {
          if (session !== getSessionNumber()) return;
          const {failureCount, shownToViews} = selectDomain(getState()).requests?.[requestId] ?? {};
          // Whoever was waiting for one that has failed waits on.
          const isAwaited = inFlight.isNextAwaited || Boolean(failureCount && !shownToViews);
          await dispatch(thunk(args, {force: true, isBackground: !isAwaited}));
        });
        await inFlight.nextRequest;
        return;
      }
      if (isMutation) latestMutations.set(domain, currentCall);
      else if (isCacheHit(record, options)) return;

      const sendRequest = async () => {
        const {publicArgs, secrets} = splitArgs(args);
        try {
          dispatch(request(requestId, publicArgs, pagination, options.isBackground));
          const result = await (secrets
            ? callWithSecrets(secrets, () => fetchResult(args))
            : fetchResult(args));
          if (session !== getSessionNumber()) return;
          const extendedPagination = extendPagination(pagination, args, result);
          dispatch(success(requestId, result, publicArgs, extendedPagination));
        } catch (error) {
          if (session === getSessionNumber()) dispatch(failure(requestId, error, publicArgs));
        } finally {
          if (latestMutations.get(domain) === currentCall) latestMutations.delete(domain);
        }
      };
      const completion = sendRequest();
      if (!isMutation) {
        const newInFlight: InFlightRequest = {resumeCount, completion, isSentInThisTick: true};
        inFlightRequests.set(requestId, newInFlight);
        queueMicrotask(() => {
          newInFlight.isSentInThisTick = false;
        });
      }
      await completion.finally(() => {
        if (inFlightRequests.get(requestId)?.completion === completion)
          inFlightRequests.delete(requestId);
      });
    };
  };

  return Object.assign(thunk, {
    domain,
    event,
    isMutation,
    defaultOptions,
    getRequestIdAndPagination,
    selectDomain,
    request,
    movedToForeground,
    success,
    failure,
  }) as RequestThunk<A, R>;
}
