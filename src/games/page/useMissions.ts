import {skipIfMissing} from '#/core/requests/requestArgsHooks';
import {useGetCampaignsWithMetadata} from '#/missions/data/campaigns/hooks';
import {CampaignStatus} from '#/missions/data/campaigns/types';
import type {LoadingState} from '#/ui/async/loadingState';

/**
 * Loads a game's missions while their tab is shown. `activeMissions` are those that the player has
 * started, and `missions` are the others. Only `missions` can have more than one page.
 */
export function useMissions(gameId: string, isShown: boolean) {
  const active = useGetCampaignsWithMetadata(() => ({
    game: skipIfMissing(isShown && gameId),
    status: CampaignStatus.Active,
  }));
  const ongoing = useGetCampaignsWithMetadata(() => ({
    game: skipIfMissing(isShown && gameId),
    status: CampaignStatus.Ongoing,
  }));
  const request: LoadingState = {
    ...ongoing,
    isLoading: ongoing.isLoading || active.isLoading,
    error: ongoing.error ?? active.error,
    // Refetch both lists, because a mission becomes active when the player starts it.
    revalidate(options) {
      active.revalidate(options);
      ongoing.revalidate(options);
    },
  };
  return {activeMissions: active.data ?? [], missions: ongoing.data ?? [], request};
}
