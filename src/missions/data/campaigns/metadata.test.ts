/*
 * Checks how steps, the current mission, the button and the reward are derived from a campaign.
 * The tables write statuses as words separated by spaces, which `createItems` turns into missions
 * or rewards.
 */
import {
  addMetadata,
  getCampaignMetadata,
  getMissionsMetadata,
  getRewardsForSteps,
} from './metadata';
import type {Campaign, CampaignMission, CampaignReward} from './types';

/**
 * The items have only an `id` and a `status`, and the cast hides the other required fields. IDs
 * are indexes, so `'2'` is the third item.
 */
const createItems = <T>(statuses: string) =>
  statuses.split(' ').map((status, i) => ({id: `${i}`, status}) as T);

// In the second row, one claimed reward gives `complete enabled enabled`, and the needed upgrade
// turns index 1 into `activatedLocked`. Nothing is `activated`, so the active step is the last
// complete one, 0. In the last row, the failed reward shows as complete but isn't counted as
// earned, so a mission is still needed.
test.each([
  ['claimed in_progress not_started', false, 'complete activated enabled', 1, false],
  ['claimed not_started not_started', true, 'complete activatedLocked enabled', 0, true],
  ['claimed claimed not_started', true, 'complete complete activatedLocked', 1, true],
  ['claimed not_started', false, 'complete enabled', 0, true],
  ['not_started claimed', true, 'enabled complete', 1, true],
  ['available', false, 'complete', 1, false],
  ['in_progress', false, 'activated', 0, false],
  ['not_started', true, 'activatedLocked', 0, true],
  ['claimed expired', false, 'complete complete', 2, false],
  ['claimed failed', false, 'complete complete', 2, true],
])(
  'returns the steps for rewards that are %s (needs upgrade: %s)',
  (statuses, needUpgrade, steps, activeStep, needSelectMission) => {
    expect(getRewardsForSteps(createItems<CampaignReward>(statuses), needUpgrade)).toMatchObject({
      steps: steps.split(' '),
      activeStep,
      needSelectMission,
    });
  },
);

// An available or active mission rules out the upgrade. With two active missions, the last one is
// current.
test.each([
  ['complete upgrade', true, undefined],
  ['complete upgrade available', false, undefined],
  ['complete complete', false, undefined],
  ['active upgrade active', false, '2'],
])(
  'finds the current mission or a needed upgrade among missions that are %s',
  (statuses, needUpgrade, current) => {
    const metadata = getMissionsMetadata(createItems<CampaignMission>(statuses));
    expect([metadata.needUpgrade, metadata.currentMission?.id]).toEqual([needUpgrade, current]);
  },
);

test('shows a button only for active campaigns, and prefers a claim to an upgrade', () => {
  // Both a claim and an upgrade are possible here, so the test shows which wins. The count of 0
  // makes the reward fall back to 500 points.
  const campaign: Campaign = {
    id: 'c',
    status: 'active',
    missions: createItems('upgrade'),
    rewards: createItems('available not_started'),
    reward_metadata: {count: 0, total_points: 500, reward_to_claim: true},
  };
  const reward = {amount: 500, type: 'points'};
  expect(getCampaignMetadata(campaign)).toMatchObject({buttonType: 'claim', reward});
  expect(getCampaignMetadata({...campaign, reward_metadata: {count: 3}})).toMatchObject({
    buttonType: 'upgrade',
    reward: {amount: 3, type: 'rewards'},
  });
  // Without an active status there are no steps and hence no button, although a reward can be
  // claimed. The reward amount is still derived.
  expect(getCampaignMetadata({...campaign, status: 'ongoing'})).toMatchObject({
    buttonType: undefined,
    rewards: undefined,
    reward,
  });
  // `toBe` compares identity, so this passes only if the second call returns the cached object.
  expect(addMetadata(campaign)).toBe(addMetadata(campaign));
});
