import {
  type Campaign,
  type CampaignMission,
  type CampaignReward,
  CampaignStatus,
  MissionStatus,
  type RewardMetadata,
  RewardStatus,
} from './types';

/** A rung of the ladder of rewards. Empty for a reward whose status the app doesn't know. */
export type RewardStep = 'enabled' | 'activated' | 'activatedLocked' | 'complete' | '';

const STEPS = new Map<RewardStatus, RewardStep>([
  [RewardStatus.NotStarted, 'enabled'],
  [RewardStatus.InProgress, 'activated'],
  [RewardStatus.Available, 'complete'],
  [RewardStatus.Claimed, 'complete'],
  [RewardStatus.Expired, 'complete'],
  [RewardStatus.Failed, 'complete'],
]);
const EARNED: readonly RewardStatus[] = [
  RewardStatus.Available,
  RewardStatus.Claimed,
  RewardStatus.Expired,
];

export const isActiveCampaign = (status?: CampaignStatus) => status === CampaignStatus.Active;

const partyConditionOf = (mission?: CampaignMission) =>
  mission?.conditions?.find(({type}) => type === 'minimum_party_size');

export const isCampaignMissionForParty = (mission?: CampaignMission) =>
  Boolean(partyConditionOf(mission));
export const getCampaignMissionPartyValue = (mission: CampaignMission) =>
  partyConditionOf(mission)?.party_size?.value;

export function getMissionsMetadata(missions?: readonly CampaignMission[] | null) {
  const having = (wanted: MissionStatus) =>
    (missions ?? []).filter(({status}) => status === wanted);
  const currentMission = having(MissionStatus.Active).at(-1);
  const canGoOn = currentMission || having(MissionStatus.Available).length > 0;
  return {needUpgrade: !canGoOn && having(MissionStatus.Upgrade).length > 0, currentMission};
}

/** One past the last rung when all are complete. */
function findActiveStep(steps: RewardStep[]): number {
  if (steps.every(step => step === 'complete')) return steps.length;
  const locked = steps.indexOf('activatedLocked');
  if (locked >= 0 && !steps.includes('enabled') && !steps.includes('activated')) {
    return Math.max(locked - 1, 0);
  }
  return Math.max(steps.lastIndexOf('activated'), steps.lastIndexOf('complete'), 0);
}

export function getRewardsForSteps(rewards: readonly CampaignReward[], needUpgrade: boolean) {
  const steps = rewards.map(({status}) => STEPS.get(status) ?? '');
  const totalComplete = rewards.filter(({status}) => EARNED.includes(status)).length;
  const needSelectMission = totalComplete < rewards.length && !steps.includes('activated');
  const next = steps.lastIndexOf('complete') + 1;
  if (needUpgrade && next < steps.length) steps[next] = 'activatedLocked';
  return {steps, activeStep: findActiveStep(steps), totalComplete, needSelectMission};
}

export const getRewardMetadataAsReward = (metadata?: RewardMetadata | null) =>
  metadata?.count
    ? ({amount: metadata.count, type: 'rewards'} as const)
    : ({amount: metadata?.total_points ?? 0, type: 'points'} as const);

export function getCampaignButtonType(
  rewards: RewardMetadata | null | undefined,
  needUpgrade: boolean,
  needSelectMission: boolean,
) {
  if (rewards?.reward_to_claim) return 'claim';
  if (needUpgrade) return 'upgrade';
  return needSelectMission ? 'selectMission' : undefined;
}

/** What a card or a display of progress needs to know of a campaign. */
export function getCampaignMetadata({status, missions, rewards, reward_metadata}: Campaign) {
  const isActive = isActiveCampaign(status);
  const {needUpgrade, currentMission: mission} = getMissionsMetadata(missions);
  const ladder = isActive ? getRewardsForSteps(rewards ?? [], needUpgrade) : undefined;
  return {
    isActive,
    needUpgrade,
    rewards: ladder,
    reward: getRewardMetadataAsReward(reward_metadata),
    buttonType:
      ladder && getCampaignButtonType(reward_metadata, needUpgrade, ladder.needSelectMission),
    currentMission: mission && {
      name: mission.name,
      progress: {type: mission.type, current: mission.value ?? 0, max: mission.target ?? 0},
      hasParty: isCampaignMissionForParty(mission),
    },
  };
}

export type CampaignMetadata = ReturnType<typeof getCampaignMetadata>;
export type ListedCampaign = Campaign & {metadata: CampaignMetadata};

const copies = new WeakMap<Campaign, ListedCampaign>();

/** The same copy for as long as the stored campaign is the same, so that its card isn't redrawn. */
export function withMetadata(campaign: Campaign): ListedCampaign {
  const copy = copies.get(campaign) ?? {...campaign, metadata: getCampaignMetadata(campaign)};
  copies.set(campaign, copy);
  return copy;
}
