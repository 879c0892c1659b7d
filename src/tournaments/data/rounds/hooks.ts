/*
 * Binds the round requests to React hooks by pairing each request with a selector that reads its
 * data from the store. The three configuration requests share one selector, so loading, saving and
 * deleting are all typed to give a list of configurations. The last hook builds on the loading
 * hook and narrows that list to a single number.
 */
import {createUseDispatchableRequestHook} from '#/core/requests/createUseDispatchableRequestHook';
import {createUseRequestHook} from '#/core/requests/createUseRequestHook';
import {
  createSelectEntityByRequest,
  createSelectEntityListByRequest,
} from '#/core/requests/selectors';
import type {WithChampionshipId} from '../championship/types';
import {
  deleteChampionshipRoundConfiguration,
  getAllChampionshipRoundConfigurations,
  getChampionshipGroups,
  saveChampionshipRoundConfiguration,
} from './requests';
import type {GroupRound, RoundConfiguration} from './types';

/**
 * Uses the list selector because the rounds of one response are stored as separate entities,
 * unlike the configurations, which are stored as one array per championship.
 */
export const useGetChampionshipGroup = createUseRequestHook(
  getChampionshipGroups,
  createSelectEntityListByRequest<GroupRound>(),
);

const selectConfigurationsByRequest = createSelectEntityByRequest<RoundConfiguration[]>();

export const useGetAllChampionshipRoundConfigurations = createUseRequestHook(
  getAllChampionshipRoundConfigurations,
  selectConfigurationsByRequest,
);
export const useDispatchableGetAllChampionshipRoundConfigurations =
  createUseDispatchableRequestHook(
    getAllChampionshipRoundConfigurations,
    selectConfigurationsByRequest,
  );
export const useDispatchableSaveRoundConfigurations = createUseDispatchableRequestHook(
  saveChampionshipRoundConfiguration,
  selectConfigurationsByRequest,
);
export const useDispatchableDeleteRoundConfigurations = createUseDispatchableRequestHook(
  deleteChampionshipRoundConfiguration,
  selectConfigurationsByRequest,
);

/** Returns the number of games per match, if the round has its own configuration. */
export function useGetChampionshipSingleGroupRoundConfigurationBestOf({
  championshipId,
  group,
  roundNumber,
}: WithChampionshipId & {group: number; roundNumber: number}): number | undefined {
  // Requests the configurations of the whole championship and then searches them. Both group and
  // round must match, because round 1 can exist in several groups.
  const {data} = useGetAllChampionshipRoundConfigurations({championshipId});
  const roundConfiguration = data?.find(item => item.group === group && item.round === roundNumber);
  // The result is also undefined while there is no data or if the configuration found has no such
  // number, so callers can't take undefined as proof that the round uses the default.
  return roundConfiguration?.matchConfiguration?.overview?.round?.to_play;
}
