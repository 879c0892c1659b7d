import {pathSegment} from '#/core/rest/pathSegment';
import zelvanApi from '#/core/rest/zelvanApi';
import type {
  ByStatusQuery,
  Campaign,
  CampaignQuery,
  OfCampaign,
  OfMission,
  OfReward,
} from './types';

const service = zelvanApi.createEndpoint('/campaign');

const one = (id: string) => `/v2/campaign/${pathSegment(id)}`;

export const getCampaigns = ({status, limit, offset, game}: CampaignQuery) =>
  service.get('/v1/campaigns', {params: {status, limit, offset, game}});
export const getCampaignsByStatus = ({status, game, limit, offset}: ByStatusQuery) =>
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
}: OfMission & Record<string, unknown>) =>
  service.get(
    `/v1/campaigns/${pathSegment(campaignId)}/missions/${pathSegment(missionId)}/entities`,
    {params},
  );
export const getCampaignPreview = ({campaignId}: OfCampaign) =>
  service.get(`/v1/config/${pathSegment(campaignId)}/preview`);
export const getCampaign = (campaignId: string) => service.get(one(campaignId));
export const selectCampaignMission = ({campaignId, missionId}: OfMission) =>
  service.patch(`${one(campaignId)}/mission/${pathSegment(missionId)}/select`);
export const claimCampaignReward = ({campaignId, rewardId}: OfReward) =>
  service.post(`${one(campaignId)}/reward/${pathSegment(rewardId)}/claim`);
export const updateCampaign = (campaign: Campaign) => service.patch(one(campaign.id), campaign);
