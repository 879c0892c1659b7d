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

const service = zelvanApi.createEndpoint('/campaign');

const one = (id: string) => `/v2/campaign/${encodePathSegment(id)}`;

export const getCampaigns = ({status, limit, offset, game}: CampaignQuery) =>
  service.get('/v1/campaigns', {params: {status, limit, offset, game}});
export const getCampaignsByStatus = ({status, game, limit, offset}: CampaignStatusQuery) =>
  service.get('/v1/campaigns/all', {
    params: {status: status && [status].flat().join(','), game, limit, offset},
  });
export const getRecommendedCampaigns = (params: CampaignQuery) =>
  service.get('/v1/campaigns/recommendations', {params});
export const getAdminCampaigns = (params: CampaignQuery) =>
  service.get('/v1/campaigns/admin', {params});
export const getMissionEntities = ({
  campaignId,
  missionId,
  ...params
}: MissionRef & Record<string, unknown>) =>
  service.get(
    `/v1/campaigns/${encodePathSegment(campaignId)}/missions/${encodePathSegment(missionId)}/entities`,
    {params},
  );
export const getCampaignPreview = ({campaignId}: WithCampaignId) =>
  service.get(`/v1/config/${encodePathSegment(campaignId)}/preview`);
export const getCampaign = (campaignId: string) => service.get(one(campaignId));
export const selectCampaignMission = ({campaignId, missionId}: MissionRef) =>
  service.patch(`${one(campaignId)}/mission/${encodePathSegment(missionId)}/select`);
export const claimCampaignReward = ({campaignId, rewardId}: RewardRef) =>
  service.post(`${one(campaignId)}/reward/${encodePathSegment(rewardId)}/claim`);
export const updateCampaign = (campaign: Campaign) => service.patch(one(campaign.id), campaign);
