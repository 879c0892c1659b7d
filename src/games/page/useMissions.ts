import {need} from '#/core/requests/requestArgsHooks';
import {useGetCampaignsWithMetadata} from '#/missions/data/campaigns/hooks';
import {CampaignStatus} from '#/missions/data/campaigns/types';
import type {Loading} from '#/ui/loaded/loading';

/** A game's missions, asked for anew whenever their tab is shown. Only the ongoing ones are paged. */
export function useMissions(gameId: string, isShown: boolean) {
  const active = useGetCampaignsWithMetadata(() => ({
    game: need(isShown && gameId),
    status: CampaignStatus.Active,
  }));
  const ongoing = useGetCampaignsWithMetadata(() => ({
    game: need(isShown && gameId),
    status: CampaignStatus.Ongoing,
  }));
  const loading: Loading = {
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
