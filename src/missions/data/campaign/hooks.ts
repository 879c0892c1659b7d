import {createUseDispatchableRequestHook} from '#/core/requests/createUseDispatchableRequestHook';
import {createUseRequestHook} from '#/core/requests/createUseRequestHook';
import {createSelectEntityByRequest} from '#/core/requests/selectors';
import type {Campaign} from '#/missions/data/campaigns/types';
import * as requests from './requests';

const one = createSelectEntityByRequest<Campaign>();

export const useGetCampaign = createUseRequestHook(requests.getCampaign, one);
export const useGetCampaignPreview = createUseRequestHook(requests.getCampaignPreview, one);
/** It has no data: the claimed reward shows in `useGetCampaign`. */
export const useDispatchableClaimCampaignReward = createUseDispatchableRequestHook(
  requests.claimCampaignReward,
  one,
);
export const useDispatchableSelectCampaignMission = createUseDispatchableRequestHook(
  requests.selectCampaignMission,
  one,
);
export const useUpdateCampaign = createUseDispatchableRequestHook(requests.updateCampaign, one);
