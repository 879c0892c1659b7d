/*
 * Defines the reads and writes of the `campaign` domain by wrapping API functions in
 * `extractPayload`, which fixes their argument and result types. The slice attaches its handlers
 * to these objects, and the hooks are built from the same ones.
 */
import {createMutation, createRequest} from '#/core/requests/createRequest';
import {extractPayload} from '#/core/rest/extract';
import * as api from '#/missions/data/campaigns/api';
import type {
  Campaign,
  MissionRef,
  RewardRef,
  WithCampaignId,
} from '#/missions/data/campaigns/types';

const ALWAYS_STALE = {defaultOptions: {staleTime: 0}};

/**
 * The API function takes a bare ID, so the arrow unpacks it, while the request's arguments stay an
 * object.
 */
export const getCampaign = createRequest(
  'campaign',
  'getCampaign',
  extractPayload<WithCampaignId, Campaign>(({campaignId}) => api.getCampaign(campaignId)),
  ALWAYS_STALE,
);
export const getCampaignPreview = createRequest(
  'campaign',
  'getCampaignPreview',
  extractPayload<WithCampaignId, Campaign>(api.getCampaignPreview),
  ALWAYS_STALE,
);
export const selectCampaignMission = createMutation(
  'campaign',
  'selectCampaignMission',
  extractPayload<MissionRef, Campaign>(api.selectCampaignMission),
);
/**
 * The payload may be undefined, so the slice checks it before merging.
 */
export const claimCampaignReward = createMutation(
  'campaign',
  'claimCampaignReward',
  extractPayload<RewardRef, Campaign | undefined>(api.claimCampaignReward),
);
export const updateCampaign = createMutation(
  'campaign',
  'updateCampaignApi',
  extractPayload<Campaign, Campaign>(api.updateCampaign),
);
