import {withRequestId} from '#/core/legacyRequests/createApiModule';
import {selectIsFetching} from '#/core/legacyRequests/selectors';
import type {RequestOptions} from '#/core/requests/types';
import {useAppDispatch, useAppSelector} from '#/core/store/hooks';
import {fetchCurrentSessionRequest} from './actions';

/** For a page that shows something of the session, and can be pulled down. */
export function useSessionRefresh(requestId: string) {
  const dispatch = useAppDispatch();
  const isRevalidating = useAppSelector(state => selectIsFetching(state, requestId));
  return {
    isLoading: false,
    isRevalidating,
    revalidate(options?: RequestOptions) {
      // Unasked, the account is read after each gap by its own worker.
      if (!isRevalidating && !options?.isBackground)
        dispatch(withRequestId(fetchCurrentSessionRequest)(requestId));
    },
  };
}
