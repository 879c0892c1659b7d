import type {RootState} from '#/app/rootReducer';
import type {LegacyRequestRecord} from './createApiModule';

type RequestId = number | string | undefined;

export const selectRequest = (state: RootState, id: RequestId): LegacyRequestRecord | undefined =>
  state.requests[String(id)];

export const selectIsFetching = (state: RootState, id: RequestId): boolean =>
  selectRequest(state, id)?.isFetching ?? false;

export const selectError = (state: RootState, id: RequestId): unknown =>
  selectRequest(state, id)?.error;

export const selectHasRequested = (state: RootState, id: RequestId): boolean =>
  selectRequest(state, id) !== undefined;

/** Whether a request was sent and hasn't failed. This is also true while the request is pending. */
export const selectHasRequestedSuccessfully = (state: RootState, id: RequestId): boolean => {
  const record = selectRequest(state, id);
  return record !== undefined && !record.error;
};
