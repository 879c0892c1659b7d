/*
 * Defines the requests of the `campaigns` domain: reads that return lists, and mutations that act
 * on one campaign. The mutations call the same API functions as those of the `campaign` domain,
 * but are separate objects, so each slice handles its own. The reads have a stale time of zero.
 */
import {createMutation, createRequest} from '#/core/requests/createRequest';
import {extractData, extractPayload} from '#/core/rest/extract';
import * as api from './api';
import type {Campaign, CampaignQuery, CampaignStatusQuery, MissionRef, RewardRef} from './types';

/**
 * The page is fetched with `extractData`, which keeps `has_more` beside the list. The slice takes
 * the list out of `payload` itself.
 */
export type CampaignPage = {payload?: Campaign[]; has_more?: boolean} | undefined;
/**
 * The map and each list in it may be null, so the slice checks both levels.
 */
export type CampaignsByStatus = {campaigns?: Record<string, Campaign[] | null> | null} | undefined;

const ALWAYS_STALE = {defaultOptions: {staleTime: 0}};

export const getCampaigns = createRequest(
  'campaigns',
  'getCampaigns',
  extractData<CampaignQuery, CampaignPage>(api.getCampaigns),
  {...ALWAYS_STALE, hasMoreSelector: (_, page) => page?.has_more},
);
export const getRecommendedCampaigns = createRequest(
  'campaigns',
  'getRecommendedCampaigns',
  extractData<CampaignQuery, CampaignPage>(api.getRecommendedCampaigns),
  ALWAYS_STALE,
);
export const getCampaignsByStatus = createRequest(
  'campaigns',
  'getCampaignsByStatus',
  extractPayload<CampaignStatusQuery, CampaignsByStatus>(api.getCampaignsByStatus),
  ALWAYS_STALE,
);
export const selectCampaignMission = createMutation(
  'campaigns',
  'selectCampaignMission',
  extractPayload<MissionRef, Campaign>(api.selectCampaignMission),
);
export const claimCampaignReward = createMutation(
  'campaigns',
  'claimCampaignReward',
  extractPayload<RewardRef, Campaign | undefined>(api.claimCampaignReward),
);
