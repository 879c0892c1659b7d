import type {UnknownAction} from '@reduxjs/toolkit';
import type {Campaign, RewardStatus} from '#/missions/data/campaigns/types';
import {claimCampaignReward, getCampaign} from './requests';
import {campaign} from './slice';

const args = {campaignId: 'c', rewardId: 'r'};
const rewards = (status: RewardStatus): Campaign => ({
  id: 'c',
  rewards: [{id: 'r', type: 'zelvan_points', status}],
});
const ask = getCampaign.request('get', args);
const answer = (status: RewardStatus) =>
  getCampaign.success('get', {...rewards(status), name: 'Five wins'}, args);
const claim = claimCampaignReward.success('claim', rewards('claimed'), args);

test.each<[string, UnknownAction[], RewardStatus]>([
  ['a claim keeps the fields that its answer lacks', [claim], 'claimed'],
  ['a reload that a claim has overtaken is ignored', [ask, claim, answer('available')], 'claimed'],
  ['a reload after the claim counts', [claim, ask, answer('expired')], 'expired'],
])('%s', (_, actions, status) => {
  const state = [answer('available'), ...actions].reduce(campaign, campaign(undefined, ask));
  expect(state.entities.c).toEqual({...rewards(status), name: 'Five wins'});
});
