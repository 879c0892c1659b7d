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
/** It has no data: the claimed reward shows in `useGetCampaign`. */
export const useDispatchableClaimCampaignReward = createUseDispatchableRequestHook(
  requests.claimCampaignReward,
  selectCampaign,
);
export const useDispatchableSelectCampaignMission = createUseDispatchableRequestHook(
  requests.selectCampaignMission,
  selectCampaign,
);
export const useUpdateCampaign = createUseDispatchableRequestHook(
  requests.updateCampaign,
  selectCampaign,
);
