import {createRequest, createWrite} from '#/core/requests/createRequest';
import {extractData, extractPayload} from '#/core/rest/extract';
import * as api from './api';
import type {ByStatusQuery, Campaign, CampaignQuery, OfMission, OfReward} from './types';

export type CampaignPage = {payload?: Campaign[]; has_more?: boolean} | undefined;
export type ByStatus = {campaigns?: Record<string, Campaign[] | null> | null} | undefined;

const neverFresh = {defaultOptions: {staleTime: 0}};

export const getCampaigns = createRequest(
  'campaigns',
  'getCampaigns',
  extractData<CampaignQuery, CampaignPage>(api.getCampaigns),
  {...neverFresh, hasMoreSelector: (_, page) => page?.has_more},
);
export const getRecommendedCampaigns = createRequest(
  'campaigns',
  'getRecommendedCampaigns',
  extractData<CampaignQuery, CampaignPage>(api.getRecommendedCampaigns),
  neverFresh,
);
export const getCampaignsByStatus = createRequest(
  'campaigns',
  'getCampaignsByStatus',
  extractPayload<ByStatusQuery, ByStatus>(api.getCampaignsByStatus),
  neverFresh,
);
export const selectCampaignMission = createWrite(
  'campaigns',
  'selectCampaignMission',
  extractPayload<OfMission, Campaign>(api.selectCampaignMission),
);
export const claimCampaignReward = createWrite(
  'campaigns',
  'claimCampaignReward',
  extractPayload<OfReward, Campaign | undefined>(api.claimCampaignReward),
);
