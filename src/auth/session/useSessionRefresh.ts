import {withRequestId} from '#/core/legacyRequests/createApiModule';
import {selectIsFetching} from '#/core/legacyRequests/selectors';
import type {RequestOptions} from '#/core/requests/types';
import {useAppDispatch, useAppSelector} from '#/core/store/hooks';
import {fetchCurrentSessionRequest} from './actions';

/** Provides pull-to-refresh for screens that show parts of the signed-in user's account. */
export function useSessionRefresh(requestId: string) {
  const dispatch = useAppDispatch();
  const isRevalidating = useAppSelector(state => selectIsFetching(state, requestId));
  return {
    isLoading: false,
    isRevalidating,
    revalidate(options?: RequestOptions) {
      // Skip background refreshes, because `watchAccountChanges` already refetches the account.
      if (!isRevalidating && !options?.isBackground)
        dispatch(withRequestId(fetchCurrentSessionRequest)(requestId));
    },
  };
}
