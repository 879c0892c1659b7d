import {useAppDispatch} from '#/core/store/hooks';
import {currentSession} from '#/core/store/session';
import {getCampaign} from '#/missions/data/campaign/requests';
import {useOutcome} from '#/ui/feedback/useOutcome';

/** Tells of a choice or a claim that fails, and asks how things stand: only its answer may be lost. */
export function useCampaignOutcome(campaignId: string) {
  const dispatch = useAppDispatch();
  const {tell} = useOutcome();
  return async (write: Promise<unknown>): Promise<void> => {
    const session = currentSession();
    if (!(await tell(write)) && session === currentSession())
      void dispatch(getCampaign({campaignId}));
  };
}
