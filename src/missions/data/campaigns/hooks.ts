import {createUseDispatchableRequestHook} from '#/core/requests/createUseDispatchableRequestHook';
import {createUseLoadMoreRequestHook} from '#/core/requests/createUseLoadMoreRequestHook';
import {createUseRequestHook} from '#/core/requests/createUseRequestHook';
import {
  createSelectEntitiesMapByRequest,
  createSelectEntityByRequest,
  createSelectEntityListByRequest,
  type DataSelector,
} from '#/core/requests/selectors';
import {type ListedCampaign, withMetadata} from './metadata';
import * as requests from './requests';
import type {Campaign} from './types';

const one = createSelectEntityByRequest<Campaign>();
const list = createSelectEntityListByRequest<Campaign>();
const byStatus = createSelectEntitiesMapByRequest<Campaign>();

const listWithMetadata: DataSelector<ListedCampaign[]> = (slice, record) =>
  list(slice, record)?.map(withMetadata);

export const selectHookCampaignsWithMetadata: DataSelector<Record<string, ListedCampaign[]>> = (
  slice,
  record,
) => {
  const lists = byStatus(slice, record);
  return (
    lists &&
    Object.fromEntries(
      Object.entries(lists).map(([status, held]) => [status, held.map(withMetadata)]),
    )
  );
};

export const useGetCampaigns = createUseLoadMoreRequestHook(requests.getCampaigns, list);
export const useGetCampaignsWithMetadata = createUseLoadMoreRequestHook(
  requests.getCampaigns,
  listWithMetadata,
);
export const useDispatchableRecommendedCampaigns = createUseDispatchableRequestHook(
  requests.getRecommendedCampaigns,
  list,
);
export const useGetCampaignsByStatus = createUseRequestHook(
  requests.getCampaignsByStatus,
  byStatus,
);
export const useGetCampaignsWithMetadataByStatus = createUseRequestHook(
  requests.getCampaignsByStatus,
  selectHookCampaignsWithMetadata,
);
export const useDispatchableCampaignsByStatus = createUseDispatchableRequestHook(
  requests.getCampaignsByStatus,
  selectHookCampaignsWithMetadata,
);
export const useDispatchableSelectCampaignMission = createUseDispatchableRequestHook(
  requests.selectCampaignMission,
  one,
);
export const useDispatchableClaimCampaignReward = createUseDispatchableRequestHook(
  requests.claimCampaignReward,
  one,
);
