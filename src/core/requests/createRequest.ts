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

/** How long a result counts as fresh by default, in ms. */
export const defaultStaleTime = 300_000;

export interface CreateRequestOptions<A, R> {
  defaultOptions?: RequestOptions;
  /**
   * Computes the request id from the arguments. Set this if they are private, because the default
   * id contains them in plain text.
   */
  hashArguments?: (args: A) => string;
  totalCountSelector?: (result: R) => unknown;
  hasMoreSelector?: (args: A, result: R) => unknown;
}

// TypeScript first checks `secretArgs` while `A` isn't inferred yet and is still `void`, so allow
// all names in that case.
type ArgName<A> = [A] extends [object] ? keyof A : string;

export interface MutationOptions<A>
  extends Pick<CreateRequestOptions<A, unknown>, 'hashArguments'> {
  /**
   * Names of arguments such as passwords and tokens. Their values are sent, but never stored in a
   * request id, an action or a crash report.
   */
  secretArgs?: readonly NoInfer<ArgName<A>>[] | 'all';
}

interface RequestCall<A> {
  event: string;
  args: A;
}

type Dispatch = (action: unknown) => unknown;

/** The latest pending mutation of each domain. Used to detect double taps. */
const latestMutations = new Map<string, RequestCall<unknown>>();

interface InFlightRequest {
  /** The value of `selectResumeCount` when the request started. */
  resumeCount: number;
  /**
   * Whether the request was sent in the current tick of the event loop. If so, the response will
   * include all changes that are known now.
   */
  isSentInThisTick: boolean;
  completion: Promise<void>;
  /**
   * A repetition of this request, which starts when this request has ended. All callers that need
   * newer data share the repetition.
   */
  nextRequest?: Promise<void>;
  /** Whether the user waits for the next request. If so, its loading state must be shown. */
  isNextInForeground?: boolean;
}

/** Whether a caller can use the response of the pending request instead of sending another one. */
function canReuseInFlight(
  inFlight: InFlightRequest,
  {force, forceNew}: RequestOptions,
  resumeCount: number,
): boolean {
  if (forceNew) return inFlight.isSentInThisTick;
  // If the request started before the last disconnection, its response might lack later changes.
  return !force || inFlight.resumeCount === resumeCount;
}

function getFreshDuration({status, failureCount}: RequestRecord, options?: RequestOptions): number {
  if (status === RequestStatus.Loaded) return options?.staleTime ?? defaultStaleTime;
  // After failures, background requests wait longer each time, to avoid burdening the service.
  if (!options?.isBackground || !failureCount) return 0;
  return getRefetchDelay(failureCount - 1, options.shouldPollFast);
}

export function isCacheHit(record: RequestRecord | undefined, options?: RequestOptions): boolean {
  if (options?.force || options?.forceNew || !record) return false;
  const age = clientTimeNow() - (record.lastRequested ?? 0);
  // A negative age means that the device's clock was set back, so the real age is unknown.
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
 * Creates a thunk that fetches data into a domain's slice. Calls with equal arguments share a
 * pending request and reuse a fresh result. Read the result or the error from the slice, because
 * the returned promise contains neither.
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
 * Creates a thunk for a request that changes data. The request is always sent, even if a result is
 * cached. The only exception is a double tap: a call is ignored while a call with equal arguments
 * is pending.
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
    const hasTotalCount = typeof totalCount === 'number';
    const isEndKnown = typeof hasMore === 'boolean';
    if (!hasTotalCount && !isEndKnown) return pagination;
    return {...pagination, ...(hasTotalCount && {totalCount}), ...(isEndKnown && {hasMore})};
  }

  async function sendRequest(
    call: RequestCall<A>,
    dispatch: Dispatch,
    isBackground?: boolean,
  ): Promise<void> {
    const {args} = call;
    const {requestId, pagination} = getRequestIdAndPagination(args);
    const {publicArgs, secrets} = splitArgs(args);
    const session = getSessionNumber();
    try {
      dispatch(request(requestId, publicArgs, pagination, isBackground));
      const result = await (secrets
        ? callWithSecrets(secrets, () => fetchResult(args))
        : fetchResult(args));
      if (session !== getSessionNumber()) return;
      dispatch(success(requestId, result, publicArgs, extendPagination(pagination, args, result)));
    } catch (error) {
      if (session === getSessionNumber()) dispatch(failure(requestId, error, publicArgs));
    } finally {
      if (latestMutations.get(domain) === call) latestMutations.delete(domain);
    }
  }

  const inFlightRequests = new Map<string, InFlightRequest>();

  function trackInFlight(requestId: string, resumeCount: number, completion: Promise<void>): void {
    const inFlight: InFlightRequest = {resumeCount, completion, isSentInThisTick: true};
    inFlightRequests.set(requestId, inFlight);
    queueMicrotask(() => {
      inFlight.isSentInThisTick = false;
    });
  }

  /** Sends the request again after the pending one. All callers share this new request. */
  function sendAfter(
    inFlight: InFlightRequest,
    args: A,
    dispatch: Dispatch,
    getState: () => unknown,
  ): Promise<void> {
    const session = getSessionNumber();
    const {requestId} = getRequestIdAndPagination(args);
    inFlight.nextRequest ??= inFlight.completion.then(async () => {
      if (session !== getSessionNumber()) return;
      const {failureCount, shownToViews} = selectDomain(getState()).requests?.[requestId] ?? {};
      // If the first request failed in the foreground, the user is still waiting for a result.
      const hasFailedInForeground = Boolean(failureCount && !shownToViews);
      const isBackground = !inFlight.isNextInForeground && !hasFailedInForeground;
      await dispatch(thunk(args, {force: true, isBackground}));
    });
    return inFlight.nextRequest;
  }

  const thunk = (...parameters: [args?: A, callOptions?: RequestOptions]) => {
    const args = parameters[0] as A;
    // Ignore the options if there is a third argument. For example, `ids.map(thunk)` passes an
    // index as the second one.
    const options = {...defaultOptions, ...(parameters.length === 2 ? parameters[1] : undefined)};
    return async (dispatch: Dispatch, getState: () => unknown): Promise<void> => {
      const slice = selectDomain(getState());
      const {requestId} = getRequestIdAndPagination(args);
      // Undefined for the `auth` slice, because that slice has no records of its requests.
      const record = slice.requests?.[requestId];
      const resumeCount = selectResumeCount(getState() as RootState);
      const call = {event, args};
      const canShareInFlight = !isMutation || isEqual(latestMutations.get(domain), call);
      if (canShareInFlight && record?.status === RequestStatus.Loading) {
        if (record.shownToViews && !options.isBackground)
          dispatch(movedToForeground(requestId, splitArgs(args).publicArgs));
        const inFlight = inFlightRequests.get(requestId);
        if (!inFlight || canReuseInFlight(inFlight, options, resumeCount)) return;
        inFlight.isNextInForeground ||= !options.isBackground;
        await sendAfter(inFlight, args, dispatch, getState);
        return;
      }
      if (isMutation) latestMutations.set(domain, call);
      else if (isCacheHit(record, options)) return;

      const completion = sendRequest(call, dispatch, options.isBackground);
      if (!isMutation) trackInFlight(requestId, resumeCount, completion);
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
