/*
 * Builds the HTTP calls for campaigns on one shared endpoint. IDs pass through `encodePathSegment`
 * before they enter a path, and filters travel as query parameters. The functions return the
 * endpoint's result untouched, and the request modules unwrap it.
 */
import {encodePathSegment} from '#/core/rest/encodePathSegment';
import zelvanApi from '#/core/rest/zelvanApi';
import type {
  Campaign,
  CampaignQuery,
  CampaignStatusQuery,
  MissionRef,
  RewardRef,
  WithCampaignId,
} from './types';

const campaignEndpoint = zelvanApi.createEndpoint('/campaign');

const getCampaignPath = (id: string) => `/v2/campaign/${encodePathSegment(id)}`;

/**
 * Picks four named fields, so other properties of the argument don't reach the query.
 */
export const getCampaigns = ({status, limit, offset, game}: CampaignQuery) =>
  campaignEndpoint.get('/v1/campaigns', {params: {status, limit, offset, game}});
/**
 * Accepts one status or several: `'active'` is sent as is, and `['active', 'ongoing']` becomes
 * `active,ongoing`. The check on `status` keeps a missing one from turning into an empty string.
 */
export const getCampaignsByStatus = ({status, game, limit, offset}: CampaignStatusQuery) =>
  campaignEndpoint.get('/v1/campaigns/all', {
    params: {status: status && [status].flat().join(','), game, limit, offset},
  });
export const getRecommendedCampaigns = (params: CampaignQuery) =>
  campaignEndpoint.get('/v1/campaigns/recommendations', {params});
export const getAdminCampaigns = (params: CampaignQuery) =>
  campaignEndpoint.get('/v1/campaigns/admin', {params});
/**
 * The two IDs go into the path, and all remaining properties become query parameters.
 */
export const getMissionEntities = ({
  campaignId,
  missionId,
  ...params
}: MissionRef & Record<string, unknown>) =>
  campaignEndpoint.get(
    `/v1/campaigns/${encodePathSegment(campaignId)}/missions/${encodePathSegment(missionId)}/entities`,
    {params},
  );
export const getCampaignPreview = ({campaignId}: WithCampaignId) =>
  campaignEndpoint.get(`/v1/config/${encodePathSegment(campaignId)}/preview`);
export const getCampaign = (campaignId: string) =>
  campaignEndpoint.get(getCampaignPath(campaignId));
export const selectCampaignMission = ({campaignId, missionId}: MissionRef) =>
  campaignEndpoint.patch(
    `${getCampaignPath(campaignId)}/mission/${encodePathSegment(missionId)}/select`,
  );
export const claimCampaignReward = ({campaignId, rewardId}: RewardRef) =>
  campaignEndpoint.post(
    `${getCampaignPath(campaignId)}/reward/${encodePathSegment(rewardId)}/claim`,
  );
/**
 * The campaign's own `id` picks the path, and the whole object is sent as the body.
 */
export const updateCampaign = (campaign: Campaign) =>
  campaignEndpoint.patch(getCampaignPath(campaign.id), campaign);
