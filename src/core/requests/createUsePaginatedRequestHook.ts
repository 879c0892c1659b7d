import {useReadAgain} from '#/core/device/useReadAgain';
import {errorOf} from './createUseRequestHook';
import {
  type ArgsOrFunction,
  isAlwaysRead,
  prepareArgsOrReturnError,
  useDispatchRequestAction,
} from './requestArgsHooks';
import type {DataSelector} from './selectors';
import {type RequestCommand, type RequestOptions, RequestStatus} from './types';
import {useDomainData} from './useDomainData';
import {type PagingOptions, usePages} from './usePages';

export interface PagedRequestOptions extends RequestOptions {
  pagination?: PagingOptions;
}

function usePaginatedRequest<A extends object, R, D>(
  command: RequestCommand<A, R>,
  select: DataSelector<D>,
  args: ArgsOrFunction<A>,
  options?: PagedRequestOptions,
) {
  const {pageSize, currentOffset, currentPageNumber, setPageSize, loadPage} = usePages(
    options?.pagination,
  );
  const prepared = prepareArgsOrReturnError(args);
  const isIdle = prepared instanceof Error;
  const pageArgs = isIdle ? prepared : {...prepared, offset: currentOffset, limit: pageSize};
  const {requestId} = command.getRequestIdAndPagination(pageArgs);
  const [{record, data: page} = {}] = useDomainData(command, select, isIdle ? [] : [requestId]);
  const revalidate = useDispatchRequestAction(command, pageArgs, options);
  useReadAgain(revalidate, {
    isFollowed: isAlwaysRead(command, options),
    failures: record?.shown && record.failures,
  });
  const isUnderWay = !record || record.status === RequestStatus.Loading;
  return {
    page,
    pageNumber: currentPageNumber,
    isLoading: !isIdle && !page && isUnderWay,
    isRevalidating: Boolean(page) && record?.status === RequestStatus.Loading,
    revalidate,
    loadPage,
    status: record?.status ?? null,
    totalCount: record?.pagination?.totalCount,
    pageSize,
    setPageSize,
    ...errorOf(record),
  };
}

/** A binding that shows one page of a list at a time. */
export function createUsePaginatedRequestHook<A extends object, R, D>(
  command: RequestCommand<A, R>,
  select: DataSelector<D>,
) {
  return function usePaginatedDomain(args: ArgsOrFunction<A>, options?: PagedRequestOptions) {
    return usePaginatedRequest(command, select, args, options);
  };
}
