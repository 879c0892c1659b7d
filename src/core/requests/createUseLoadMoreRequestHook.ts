import {useState} from 'react';
import {usePrevious} from '#/core/hooks/usePrevious';
import {useAppDispatch} from '#/core/store/hooks';
import type {PagedRequestOptions} from './createUsePaginatedRequestHook';
import {errorOf} from './createUseRequestHook';
import {hashRequestArgs} from './requestArgs';
import {
  type ArgsOrFunction,
  prepareArgsOrReturnError,
  useDispatchRequestAction,
} from './requestArgsHooks';
import type {DataSelector} from './selectors';
import {type RequestCommand, type RequestOptions, RequestStatus} from './types';
import {type RequestData, useDomainData} from './useDomainData';
import {isLastResult, usePages} from './usePages';

/** Has been loaded once, whatever has become of later attempts. */
const isLoaded = ({record}: RequestData<unknown>): boolean =>
  Boolean(record?.result) || record?.status === RequestStatus.Loaded;

function useLoadMoreRequest<A extends object, R, E>(
  command: RequestCommand<A, R>,
  select: DataSelector<E[]>,
  args: ArgsOrFunction<A>,
  options?: PagedRequestOptions,
) {
  const {pageSize, currentPageNumber: startPage} = usePages(options?.pagination);
  const prepared = prepareArgsOrReturnError(args);
  const isIdle = prepared instanceof Error;
  const listId = isIdle ? '' : hashRequestArgs(prepared);
  const [shown, setShown] = useState({listId, first: startPage, last: startPage});
  // Another list begins where this one began.
  const {first, last} = shown.listId === listId ? shown : {first: startPage, last: startPage};

  const argsOf = (page: number) =>
    isIdle ? prepared : {...prepared, offset: page * pageSize, limit: pageSize};
  const pageNumbers = Array.from({length: last - first + 1}, (_, i) => first + i);
  // A command may keep all its pages under one id.
  const requestIds = [
    ...new Set(pageNumbers.map(page => command.getRequestIdAndPagination(argsOf(page)).requestId)),
  ];
  const pages = useDomainData(command, select, isIdle ? [] : requestIds);
  const dispatch = useAppDispatch();
  const dispatchPage = useDispatchRequestAction(command, argsOf(last), options);

  const {record, data: lastPage} = pages.at(-1) ?? {};
  const status = record?.status ?? null;
  const loaded = pages.filter(isLoaded);

  // What was known of the end holds while the last page is fetched again.
  const requestId = requestIds.at(-1);
  const verdict = status === RequestStatus.Loaded && {
    requestId,
    isEnd: isLastResult(lastPage, pageSize) || record?.pagination?.hasMore === false,
  };
  const lastVerdict = usePrevious(verdict, {skipFalsyValue: true});
  const known = verdict || lastVerdict;
  const hasMoreResults = !(known && known.requestId === requestId && known.isEnd);

  return {
    data: loaded.length ? loaded.flatMap(page => page.data ?? []) : undefined,
    hasMoreResults,
    totalCount: record?.pagination?.totalCount,
    isLoading: !isIdle && (!record || status === RequestStatus.Loading),
    status,
    ...errorOf(record),

    /** Asks for the next page, or again for one that has failed. */
    loadMore(): void {
      if (status === RequestStatus.Failed) dispatchPage();
      else if (status === RequestStatus.Loaded && hasMoreResults) {
        setShown({listId, first, last: last + 1});
      }
    },
    /** Back to the first page. */
    reset: (): void => setShown({listId, first: 0, last: 0}),
    /** Fetches every page again that is shown. */
    revalidate(override?: RequestOptions): void {
      for (const page of pageNumbers) {
        const pageArgs = argsOf(page);
        if (!(pageArgs instanceof Error)) void dispatch(command(pageArgs, override ?? options));
      }
    },
    /** A function, not a flag: whether a page is fetched again while its old data is shown. */
    isRevalidating: (): boolean =>
      loaded.some(page => page.record?.status === RequestStatus.Loading),
  };
}

/**
 * A binding for endless lists: it shows the pages from the first to the current one. They are read
 * from the slice at every redraw, so that a list never mixes pages of other arguments.
 */
export function createUseLoadMoreRequestHook<A extends object, R, E>(
  command: RequestCommand<A, R>,
  select: DataSelector<E[]>,
) {
  return function useLoadMoreDomain(args: ArgsOrFunction<A>, options?: PagedRequestOptions) {
    return useLoadMoreRequest(command, select, args, options);
  };
}
