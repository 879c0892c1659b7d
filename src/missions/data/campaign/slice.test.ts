/*
 * Replays sequences of actions through the `campaign` reducer to check that a claimed reward
 * survives both a partial response and an outdated one.
 */
import type {UnknownAction} from '@reduxjs/toolkit';
import type {Campaign, RewardStatus} from '#/missions/data/campaigns/types';
import {claimCampaignReward, getCampaign} from './requests';
import {campaign} from './slice';

const args = {campaignId: 'c', rewardId: 'r'};
const rewards = (status: RewardStatus): Campaign => ({
  id: 'c',
  rewards: [{id: 'r', type: 'zelvan_points', status}],
});
const request = getCampaign.request('get', args);
/**
 * Only this response carries a `name`, so finding the name after a claim proves that the claim was
 * merged and didn't replace the campaign.
 */
const respond = (status: RewardStatus) =>
  getCampaign.success('get', {...rewards(status), name: 'Five wins'}, args);
const claim = claimCampaignReward.success('claim', rewards('claimed'), args);

test.each<[string, UnknownAction[], RewardStatus]>([
  ['keeps fields that the response to a claim lacks', [claim], 'claimed'],
  [
    'ignores a reload that started before a claim',
    [request, claim, respond('available')],
    'claimed',
  ],
  ['stores a reload that started after a claim', [claim, request, respond('expired')], 'expired'],
])('%s', (_, actions, status) => {
  // Every case starts from a loaded campaign, because a claim is merged only into a stored one.
  const state = [respond('available'), ...actions].reduce(campaign, campaign(undefined, request));
  expect(state.entities.c).toEqual({...rewards(status), name: 'Five wins'});
});
