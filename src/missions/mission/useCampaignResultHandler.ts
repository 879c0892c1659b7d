import {useAppDispatch} from '#/core/store/hooks';
import {getSessionNumber} from '#/core/store/session';
import {getCampaign} from '#/missions/data/campaign/requests';
import {useResultToasts} from '#/ui/feedback/useResultToasts';
import {waitForSuccess} from '#/ui/feedback/waitForSuccess';

/** Matches error messages of the HTTP client, which players wouldn't understand. */
const HTTP_CLIENT_ERROR = /^(Request |Network Error|timeout )/;

/**
 * Returns a function that waits until a request has finished. The request either selects a mission
 * or claims a reward. If it fails, the function shows the error. It also reloads the campaign,
 * because the server might have made the change although its response was lost.
 */
export function useCampaignResultHandler(campaignId: string) {
  const dispatch = useAppDispatch();
  const {showFailure, showServerError} = useResultToasts();
  /** If claiming a reward fails, `error` is a string, because the slice stores only the message. */
  const showError = (error: unknown) =>
    typeof error === 'string' && !HTTP_CLIENT_ERROR.test(error)
      ? showFailure(error)
      : showServerError(error);
  return async (request: Promise<unknown>): Promise<void> => {
    const session = getSessionNumber();
    const hasSucceeded = await waitForSuccess(request, showError);
    // Don't reload the campaign if the user has signed out in the meantime.
    const isSameSession = session === getSessionNumber();
    if (!hasSucceeded && isSameSession) void dispatch(getCampaign({campaignId}));
  };
}
