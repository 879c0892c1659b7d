import {useAppDispatch} from '#/core/store/hooks';
import {getSessionNumber} from '#/core/store/session';
import {getCampaign} from '#/missions/data/campaign/requests';
import {useResultToasts} from '#/ui/feedback/useResultToasts';
import {waitForSuccess} from '#/ui/feedback/waitForSuccess';

/** The HTTP client's own words. They say nothing to a player. */
const HTTP_CLIENT_ERROR = /^(Request |Network Error|timeout )/;

/** Tells of a choice or a claim that fails, and asks how things stand: only its answer may be lost. */
export function useCampaignResultHandler(campaignId: string) {
  const dispatch = useAppDispatch();
  const {showFailure, showServerError} = useResultToasts();
  /** Of a claim only the text is kept. */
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
