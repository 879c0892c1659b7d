import {useAppDispatch} from '#/core/store/hooks';
import {currentSession} from '#/core/store/session';
import {getCampaign} from '#/missions/data/campaign/requests';
import {attempt} from '#/ui/feedback/attempt';
import {useOutcome} from '#/ui/feedback/useOutcome';

/** The HTTP client's own words. They say nothing to a player. */
const CLIENTS_WORDS = /^(Request |Network Error|timeout )/;

/** Tells of a choice or a claim that fails, and asks how things stand: only its answer may be lost. */
export function useCampaignOutcome(campaignId: string) {
  const dispatch = useAppDispatch();
  const {failed, refused} = useOutcome();
  /** Of a claim only the text is kept. */
  const tellFailure = (error: unknown) =>
    typeof error === 'string' && !CLIENTS_WORDS.test(error) ? failed(error) : refused(error);
  return async (write: Promise<unknown>): Promise<void> => {
    const session = currentSession();
    if (!(await attempt(write, tellFailure)) && session === currentSession())
      void dispatch(getCampaign({campaignId}));
  };
}
