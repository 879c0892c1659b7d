import {useAppDispatch} from '#/core/store/hooks';
import {getSessionNumber} from '#/core/store/session';
import {getCampaign} from '#/missions/data/campaign/requests';
import {useResultToasts} from '#/ui/feedback/useResultToasts';
import {waitForSuccess} from '#/ui/feedback/waitForSuccess';

/** The HTTP client's own words. They say nothing to a player. */
const CLIENTS_WORDS = /^(Request |Network Error|timeout )/;

/** Tells of a choice or a claim that fails, and asks how things stand: only its answer may be lost. */
export function useCampaignOutcome(campaignId: string) {
  const dispatch = useAppDispatch();
  const {showFailure, showServerError} = useResultToasts();
  /** Of a claim only the text is kept. */
  const tellFailure = (error: unknown) =>
    typeof error === 'string' && !CLIENTS_WORDS.test(error)
      ? showFailure(error)
      : showServerError(error);
  return async (write: Promise<unknown>): Promise<void> => {
    const session = getSessionNumber();
    if (!(await waitForSuccess(write, tellFailure)) && session === getSessionNumber())
      void dispatch(getCampaign({campaignId}));
  };
}
