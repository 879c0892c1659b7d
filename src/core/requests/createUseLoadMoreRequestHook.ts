import {useState} from 'react';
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
import {useDomainData} from './useDomainData';
import {isLastResult, usePages} from './usePages';

/**
 * A binding for endless lists: it shows the pages from the first to the current one. They are read
 * from the slice at every redraw, so that a list never mixes pages of other arguments.
 */
export function createUseLoadMoreRequestHook<A extends object, R, E>(
  command: RequestCommand<A, R>,
  select: DataSelector<E[]>,
) {
  return function useLoadMoreDomain(args: ArgsOrFunction<A>, options?: PagedRequestOptions) {
    const {pageSize, currentPageNumber: startPage} = usePages(options?.pagination);
    const prepared = prepareArgsOrReturnError(args);
    const isIdle = prepared instanceof Error;
    const listId = isIdle ? '' : hashRequestArgs(prepared);
    const [range, setRange] = useState({listId, first: startPage, last: startPage});
    // Another list begins at its first page.
    const {first, last} = range.listId === listId ? range : {first: 0, last: 0};

    const argsOf = (page: number) =>
      isIdle ? prepared : {...prepared, offset: page * pageSize, limit: pageSize};
    const pageNumbers = Array.from({length: last - first + 1}, (_, i) => first + i);
    const requestIds = pageNumbers.map(
      page => command.getRequestIdAndPagination(argsOf(page)).requestId,
    );
    const pages = useDomainData(command, select, requestIds);
    const {record, data: lastPage} = pages.at(-1) ?? {};
    const dispatch = useAppDispatch();
    const dispatchPage = useDispatchRequestAction(command, argsOf(last), options);

    const status = isIdle ? null : (record?.status ?? null);
    const loaded = isIdle
      ? []
      : pages.filter(page => page.record?.result || page.record?.status === RequestStatus.Loaded);
    const isAtEnd =
      status === RequestStatus.Loaded &&
      (isLastResult(lastPage, pageSize) || record?.pagination?.hasMore === false);

    return {
      data: loaded.length ? loaded.flatMap(page => page.data ?? []) : undefined,
      hasMoreResults: !isAtEnd,
      totalCount: record?.pagination?.totalCount,
      isLoading: !isIdle && (!record || status === RequestStatus.Loading),
      status,
      ...errorOf(isIdle ? undefined : record),

      /** Asks for the next page, or again for one that has failed. */
      loadMore(): void {
        if (status === RequestStatus.Failed) dispatchPage();
        else if (status === RequestStatus.Loaded && !isAtEnd) {
          setRange({listId, first, last: last + 1});
        }
      },
      /** Back to the first page. */
      reset: (): void => setRange({listId, first: 0, last: 0}),
      /** Fetches every page again that is shown. */
      revalidate(override?: RequestOptions): void {
        for (const page of pageNumbers) {
          const pageArgs = argsOf(page);
          if (!(pageArgs instanceof Error)) {
            void dispatch(command(pageArgs, override ?? options));
          }
        }
      },
      /** A function, not a flag: whether a page is fetched again while its old data is shown. */
      isRevalidating: (): boolean =>
        loaded.some(page => page.record?.status === RequestStatus.Loading),
    };
  };
}
