/*
 * Binds the requests for a single campaign to React hooks that share one selector, so reads and
 * writes present their result in the same way. The two get hooks come from `createUseRequestHook`,
 * while claiming, selecting a mission and updating are built as dispatchable hooks.
 */
import {createUseDispatchableRequestHook} from '#/core/requests/createUseDispatchableRequestHook';
import {createUseRequestHook} from '#/core/requests/createUseRequestHook';
import {createSelectEntityByRequest} from '#/core/requests/selectors';
import type {Campaign} from '#/missions/data/campaigns/types';
import * as requests from './requests';

const selectCampaign = createSelectEntityByRequest<Campaign>();

export const useGetCampaign = createUseRequestHook(requests.getCampaign, selectCampaign);
export const useGetCampaignPreview = createUseRequestHook(
  requests.getCampaignPreview,
  selectCampaign,
);
/** This hook returns no data. The claimed reward appears in the data of `useGetCampaign`. */
export const useDispatchableClaimCampaignReward = createUseDispatchableRequestHook(
  requests.claimCampaignReward,
  selectCampaign,
);
/**
 * Unlike a claim, this mutation is typed to answer with a whole `Campaign`, which the slice
 * stores.
 */
export const useDispatchableSelectCampaignMission = createUseDispatchableRequestHook(
  requests.selectCampaignMission,
  selectCampaign,
);
export const useUpdateCampaign = createUseDispatchableRequestHook(
  requests.updateCampaign,
  selectCampaign,
);
