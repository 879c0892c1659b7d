import {useAppDispatch} from '#/core/store/hooks';
import {getSessionNumber} from '#/core/store/session';
import {getCampaign} from '#/missions/data/campaign/requests';
import {useResultToasts} from '#/ui/feedback/useResultToasts';
import {waitForSuccess} from '#/ui/feedback/waitForSuccess';

/** Matches error messages of the HTTP client, which players wouldn't understand. */
const HTTP_CLIENT_ERROR = /^(Request |Network Error|timeout )/;

/**
 * Returns a function that shows an error if a request to select a mission or claim a reward fails.
 * It then reloads the campaign, because the request may have succeeded without a response.
 */
export function useCampaignResultHandler(campaignId: string) {
  const dispatch = useAppDispatch();
  const {showFailure, showServerError} = useResultToasts();
  /** The error of a failed claim is a string, because the slice stores only its message. */
  const showError = (error: unknown) =>
    typeof error === 'string' && !HTTP_CLIENT_ERROR.test(error)
      ? showFailure(error)
      : showServerError(error);
  return async (request: Promise<unknown>): Promise<void> => {
    const session = getSessionNumber();
    if (!(await waitForSuccess(request, showError)) && session === getSessionNumber())
      void dispatch(getCampaign({campaignId}));
  };
}
