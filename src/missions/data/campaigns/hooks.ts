/*
 * Binds the list requests to hooks, where the selector decides the shape of the data: a list,
 * lists keyed by status, or either of them with metadata. Metadata is derived while reading and
 * isn't kept in the store. One request can therefore back several hooks that differ only in
 * selector or in how they are started.
 */
import {createUseDispatchableRequestHook} from '#/core/requests/createUseDispatchableRequestHook';
import {createUseLoadMoreRequestHook} from '#/core/requests/createUseLoadMoreRequestHook';
import {createUseRequestHook} from '#/core/requests/createUseRequestHook';
import {
  createSelectEntitiesMapByRequest,
  createSelectEntityByRequest,
  createSelectEntityListByRequest,
  type DataSelector,
} from '#/core/requests/selectors';
import {addMetadata, type ListedCampaign} from './metadata';
import * as requests from './requests';
import type {Campaign} from './types';

const selectCampaign = createSelectEntityByRequest<Campaign>();
const selectCampaigns = createSelectEntityListByRequest<Campaign>();
const selectCampaignsByStatus = createSelectEntitiesMapByRequest<Campaign>();

/**
 * An absent list stays undefined. The array is new on each call, but its items come from the cache
 * in `addMetadata`, so an unchanged campaign keeps its identity.
 */
const selectCampaignsWithMetadata: DataSelector<ListedCampaign[]> = (slice, record) =>
  selectCampaigns(slice, record)?.map(addMetadata);

/** Selects the campaigns of each status, with the metadata that their cards show. */
export const selectHookCampaignsWithMetadata: DataSelector<Record<string, ListedCampaign[]>> = (
  slice,
  record,
) => {
  // Absent lists are returned as they are, because `Object.entries` throws on undefined.
  const lists = selectCampaignsByStatus(slice, record);
  return (
    lists &&
    Object.fromEntries(
      Object.entries(lists).map(([status, campaigns]) => [status, campaigns.map(addMetadata)]),
    )
  );
};

export const useGetCampaigns = createUseLoadMoreRequestHook(requests.getCampaigns, selectCampaigns);
export const useGetCampaignsWithMetadata = createUseLoadMoreRequestHook(
  requests.getCampaigns,
  selectCampaignsWithMetadata,
);
export const useDispatchableRecommendedCampaigns = createUseDispatchableRequestHook(
  requests.getRecommendedCampaigns,
  selectCampaigns,
);
export const useGetCampaignsByStatus = createUseRequestHook(
  requests.getCampaignsByStatus,
  selectCampaignsByStatus,
);
export const useGetCampaignsWithMetadataByStatus = createUseRequestHook(
  requests.getCampaignsByStatus,
  selectHookCampaignsWithMetadata,
);
/**
 * Shares its request and selector with `useGetCampaignsWithMetadataByStatus`, and differs only in
 * being dispatchable.
 */
export const useDispatchableCampaignsByStatus = createUseDispatchableRequestHook(
  requests.getCampaignsByStatus,
  selectHookCampaignsWithMetadata,
);
/**
 * This mutation belongs to the `campaigns` domain. The hook of the same name in the `campaign`
 * folder uses another mutation, which updates the other slice, so check the import path.
 */
export const useDispatchableSelectCampaignMission = createUseDispatchableRequestHook(
  requests.selectCampaignMission,
  selectCampaign,
);
export const useDispatchableClaimCampaignReward = createUseDispatchableRequestHook(
  requests.claimCampaignReward,
  selectCampaign,
);
