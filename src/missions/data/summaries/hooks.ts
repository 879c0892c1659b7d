/*
 * Joins the summaries request to the selector that reads its result, as one hook for components.
 */
import {createUseRequestHook} from '#/core/requests/createUseRequestHook';
import {getUserMembershipSummaries} from './requests';
import {selectMembershipSummaryByRequest} from './selectors';

export const useGetUserMembershipSummaries = createUseRequestHook(
  getUserMembershipSummaries,
  selectMembershipSummaryByRequest,
);
