import {
  type Campaign,
  type CampaignMission,
  type CampaignReward,
  CampaignStatus,
  MissionStatus,
  type RewardMetadata,
  RewardStatus,
} from './types';

/** How a reward is displayed in the list of steps. Empty if the reward's `status` is unknown. */
export type RewardStep = 'enabled' | 'activated' | 'activatedLocked' | 'complete' | '';

const STEP_BY_STATUS = new Map<RewardStatus, RewardStep>([
  [RewardStatus.NotStarted, 'enabled'],
  [RewardStatus.InProgress, 'activated'],
  [RewardStatus.Available, 'complete'],
  [RewardStatus.Claimed, 'complete'],
  [RewardStatus.Expired, 'complete'],
  [RewardStatus.Failed, 'complete'],
]);
const EARNED_STATUSES: readonly RewardStatus[] = [
  RewardStatus.Available,
  RewardStatus.Claimed,
  RewardStatus.Expired,
];

export const isActiveCampaign = (status?: CampaignStatus) => status === CampaignStatus.Active;

const getPartyCondition = (mission?: CampaignMission) =>
  mission?.conditions?.find(({type}) => type === 'minimum_party_size');

export const isCampaignMissionForParty = (mission?: CampaignMission) =>
  Boolean(getPartyCondition(mission));
export const getCampaignMissionPartyValue = (mission: CampaignMission) =>
  getPartyCondition(mission)?.party_size?.value;

/**
 * Returns the mission on which the player is working. `needUpgrade` is true if the player needs a
 * paid membership to continue.
 */
export function getMissionsMetadata(missions?: readonly CampaignMission[] | null) {
  const filterByStatus = (missionStatus: MissionStatus) =>
    (missions ?? []).filter(({status}) => status === missionStatus);
  const currentMission = filterByStatus(MissionStatus.Active).at(-1);
  const hasPlayableMission = currentMission || filterByStatus(MissionStatus.Available).length > 0;
  return {
    needUpgrade: !hasPlayableMission && filterByStatus(MissionStatus.Upgrade).length > 0,
    currentMission,
  };
}

/** Returns the index of the current step, or the number of steps if all of them are complete. */
function findActiveStep(steps: RewardStep[]): number {
  if (steps.every(step => step === 'complete')) return steps.length;
  return Math.max(steps.lastIndexOf('activated'), steps.lastIndexOf('complete'), 0);
}

export function getRewardsForSteps(rewards: readonly CampaignReward[], needUpgrade: boolean) {
  const steps = rewards.map(({status}) => STEP_BY_STATUS.get(status) ?? '');
  const totalComplete = rewards.filter(({status}) => EARNED_STATUSES.includes(status)).length;
  const needSelectMission = totalComplete < rewards.length && !steps.includes('activated');
  const nextIndex = steps.lastIndexOf('complete') + 1;
  if (needUpgrade && nextIndex < steps.length) steps[nextIndex] = 'activatedLocked';
  return {steps, activeStep: findActiveStep(steps), totalComplete, needSelectMission};
}

/** Returns the number of rewards. If there is no such number, returns the total points instead. */
export const getRewardMetadataAsReward = (metadata?: RewardMetadata | null) =>
  metadata?.count
    ? ({amount: metadata.count, type: 'rewards'} as const)
    : ({amount: metadata?.total_points ?? 0, type: 'points'} as const);

/** Returns what the player can do next in a campaign. */
export function getCampaignButtonType(
  rewards: RewardMetadata | null | undefined,
  needUpgrade: boolean,
  needSelectMission: boolean,
) {
  if (rewards?.reward_to_claim) return 'claim';
  if (needUpgrade) return 'upgrade';
  return needSelectMission ? 'selectMission' : undefined;
}

/** Derives the data that campaign cards and progress displays need. */
export function getCampaignMetadata({status, missions, rewards, reward_metadata}: Campaign) {
  const isActive = isActiveCampaign(status);
  const {needUpgrade, currentMission: mission} = getMissionsMetadata(missions);
  const rewardSteps = isActive ? getRewardsForSteps(rewards ?? [], needUpgrade) : undefined;
  return {
    isActive,
    needUpgrade,
    rewards: rewardSteps,
    reward: getRewardMetadataAsReward(reward_metadata),
    buttonType:
      rewardSteps &&
      getCampaignButtonType(reward_metadata, needUpgrade, rewardSteps.needSelectMission),
    currentMission: mission && {
      name: mission.name,
      progress: {type: mission.type, current: mission.value ?? 0, max: mission.target ?? 0},
      hasParty: isCampaignMissionForParty(mission),
    },
  };
}

export type CampaignMetadata = ReturnType<typeof getCampaignMetadata>;
export type ListedCampaign = Campaign & {metadata: CampaignMetadata};

const metadataCache = new WeakMap<Campaign, ListedCampaign>();

/**
 * Adds metadata to a campaign. The result is cached, so that the campaign's card rerenders only
 * when the campaign changes.
 */
export function addMetadata(campaign: Campaign): ListedCampaign {
  const listedCampaign = metadataCache.get(campaign) ?? {
    ...campaign,
    metadata: getCampaignMetadata(campaign),
  };
  metadataCache.set(campaign, listedCampaign);
  return listedCampaign;
}
