import {requireArg} from '#/core/requests/requestArgsHooks';
import {useGetCampaignsWithMetadata} from '#/missions/data/campaigns/hooks';
import {CampaignStatus} from '#/missions/data/campaigns/types';
import type {LoadingState} from '#/ui/async/loadingState';

/** A game's missions, asked for anew whenever their tab is shown. Only the ongoing ones are paged. */
export function useMissions(gameId: string, isShown: boolean) {
  const active = useGetCampaignsWithMetadata(() => ({
    game: requireArg(isShown && gameId),
    status: CampaignStatus.Active,
  }));
  const ongoing = useGetCampaignsWithMetadata(() => ({
    game: requireArg(isShown && gameId),
    status: CampaignStatus.Ongoing,
  }));
  const loading: LoadingState = {
    ...ongoing,
    isLoading: ongoing.isLoading || active.isLoading,
    error: ongoing.error ?? active.error,
    // Both: a mission that the player has begun meanwhile moves from one list to the other.
    revalidate(options) {
      active.revalidate(options);
      ongoing.revalidate(options);
    },
  };
  return {activeMissions: active.data ?? [], missions: ongoing.data ?? [], loading};
}
