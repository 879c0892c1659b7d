import {createRequest, createWrite} from '#/core/requests/createRequest';
import {extractPayload} from '#/core/rest/extract';
import * as api from '#/missions/data/campaigns/api';
import type {Campaign, OfCampaign, OfMission, OfReward} from '#/missions/data/campaigns/types';

const neverFresh = {defaultOptions: {staleTime: 0}};

export const getCampaign = createRequest(
  'campaign',
  'getCampaign',
  extractPayload<OfCampaign, Campaign>(({campaignId}) => api.getCampaign(campaignId)),
  neverFresh,
);
export const getCampaignPreview = createRequest(
  'campaign',
  'getCampaignPreview',
  extractPayload<OfCampaign, Campaign>(api.getCampaignPreview),
  neverFresh,
);
export const selectCampaignMission = createWrite(
  'campaign',
  'selectCampaignMission',
  extractPayload<OfMission, Campaign>(api.selectCampaignMission),
);
export const claimCampaignReward = createWrite(
  'campaign',
  'claimCampaignReward',
  extractPayload<OfReward, Campaign | undefined>(api.claimCampaignReward),
);
export const updateCampaign = createWrite(
  'campaign',
  'updateCampaignApi',
  extractPayload<Campaign, Campaign>(api.updateCampaign),
);
