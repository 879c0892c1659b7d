/*
 * Tracks the progress of players in campaigns and turns it into records for the app. Progress is
 * stored per player and campaign and is pulled, not pushed: `updateProgress` looks for finished
 * matches that it hasn't processed yet. `getRecord` derives the statuses of missions and rewards
 * from the result, and `selectMission` and `claimReward` use these statuses to decide what is
 * allowed. `winMatches` produces finished matches that the next read can count.
 */
import {HttpError} from '../http';
import {CAMPAIGNS, type CampaignSeed, type MissionSeed, type RewardSeed} from './campaignSeeds';
import {PRODUCTS} from './memberships';
import type {Player} from './players';
import type {FinishedMatch} from './stats/scoreboard';
import {getCrowdIds, getGame, MISSIONS, makeId} from './story';
import type {World} from './world';

const DAY = 24 * 3_600_000;

/** A player's progress in one campaign. Missions and rewards are identified by their index. */
interface CampaignProgress {
  /**
   * One count per mission, at the mission's index. Entries can be missing, which the checks treat
   * as 0.
   */
  values: number[];
  /**
   * Undefined before the first selection and again after the selected mission is complete.
   */
  activeIndex?: number;
  /** Finished matches that `updateProgress` has already processed. */
  countedMatchIds: Set<string>;
  claimedIndexes: Set<number>;
}

/**
 * Gets 2 from `mission-2`. Callers have already found the id in a record, so the index is in
 * range.
 */
const getIndexFromId = (id = '') => Number(id.split('-').at(-1));

/** Campaigns with missions and rewards. Each read first updates the progress from new matches. */
export class Campaigns {
  private readonly startTime: number;
  private readonly progressByKey = new Map<string, CampaignProgress>();
  private playedCount = 0;

  constructor(private readonly world: World) {
    this.startTime = world.now();
    const progress = {
      values: [5, 4],
      activeIndex: 1,
      countedMatchIds: new Set<string>(),
      claimedIndexes: new Set<number>(),
    };
    // The demo player starts with 5 of 5 wins, which makes the first reward available, and with 4
    // of 10 matches in the selected mission.
    this.progressByKey.set(`${world.demoPlayer.id} ${MISSIONS.fiveWins.id}`, progress);
  }

  getRecords(player: Player) {
    return CAMPAIGNS.map(({id}) => this.getRecord(player, id));
  }

  selectMission(player: Player, id: string, missionId: string) {
    // This read also counts the matches finished so far for the old mission, before the selection
    // changes.
    const {missions, status} = this.getRecord(player, id);
    if (status === 'finished') throw new HttpError(409, 'campaign_over', 'This mission has ended');
    if (missions.find(mission => mission.id === missionId)?.status !== 'available') {
      throw new HttpError(409, 'mission_not_available', 'This mission cannot be selected');
    }
    // Counts of other missions stay in `values`, so the player can return to a mission and go on
    // from there.
    this.updateProgress(player, this.getSeed(id)).activeIndex = getIndexFromId(missionId);
    return this.getRecord(player, id);
  }

  claimReward(player: Player, id: string, rewardId: string) {
    const reward = this.getRecord(player, id).rewards.find(other => other.id === rewardId);
    // A reward that was claimed before has the status `claimed`, so a second attempt fails here
    // and the points are added once.
    if (reward?.status !== 'available') {
      throw new HttpError(409, 'reward_not_available', 'This reward cannot be claimed');
    }
    this.updateProgress(player, this.getSeed(id)).claimedIndexes.add(getIndexFromId(rewardId));
    player.zelvan_points += 'points' in reward ? (reward.points?.amount ?? 0) : 0;
    const {rewards, reward_metadata} = this.getRecord(player, id);
    return {id, rewards, reward_metadata};
  }

  /** Wins a match for each mission that the player has selected. Returns the number of matches. */
  winMatches(player: Player): number {
    const chosenMissions = CAMPAIGNS.flatMap(seed => {
      const mission = seed.missions[this.updateProgress(player, seed).activeIndex ?? -1];
      return mission ? {mode: getGame(seed.game), competition: mission.validCompetitions?.[0]} : [];
    });
    for (const {mode, competition} of chosenMissions) {
      const id = `1-${makeId(15, 1000 + ++this.playedCount)}`;
      // The player comes first and so lands in the first team. With 2 factions of 5, 9 others fill
      // up the list, and `slice` gives indexes 0 to 4 and 5 to 9 to the teams.
      const players = [player.id, ...getCrowdIds(mode.teamSize * mode.factions - 1)];
      const teams = Array.from({length: mode.factions}, (_, i) => {
        const roster = players.slice(i * mode.teamSize, (i + 1) * mode.teamSize);
        const {id: leader, nickname} = this.world.getPlayer(roster[0] ?? '');
        return {
          id: `${id}-${i}`,
          name: `team_${nickname}`,
          type: 'premade' as const,
          leader,
          roster,
        };
      });
      // If a mission accepts certain hubs, the match takes place in the first of them, since
      // `countsForMission` compares this id.
      const entity = {
        id: competition?.id ?? makeId(91, 1),
        type: competition ? 'hub' : 'matchmaking',
      };
      const fields = {entity, entityCustom: {}, region: 'EU', schedule: this.getDate(0)};
      // The player's team gets the highest score: 13 to 12 with two teams.
      this.world.matches.schedule({id, mode, teams, fields, scores: teams.map((_, i) => 13 - i)});
      this.world.matches.finish(id);
    }
    return chosenMissions.length;
  }

  getRecord(player: Player, id: string) {
    const seed = this.getSeed(id);
    const {name, description, game, days} = seed;
    const {values, activeIndex, claimedIndexes} = this.updateProgress(player, seed);
    const isOver = this.startTime + days[1] * DAY < this.world.now();
    const isLocked = !this.world.memberships.has(player, PRODUCTS.premium);
    // The order matters: a completed or selected premium mission keeps its status when the
    // membership is gone.
    const getMissionStatus = (mission: MissionSeed, i: number) => {
      if ((values[i] ?? 0) >= mission.target) return 'complete';
      if (i === activeIndex) return 'active';
      return mission.isPremium && isLocked ? 'upgrade' : 'available';
    };
    const missions = seed.missions.map((mission, i) => ({
      id: `mission-${i}`,
      status: getMissionStatus(mission, i),
      value: values[i],
      ...getMissionFields(mission),
    }));
    const completedCount = missions.filter(({status}) => status === 'complete').length;
    // With 2 completed missions and index 0 claimed, four rewards are `claimed`, `available`,
    // `in_progress` if a mission is selected, and `not_started`.
    const getRewardStatus = (i: number) => {
      if (i < completedCount) return claimedIndexes.has(i) ? 'claimed' : 'available';
      return i === completedCount && activeIndex !== undefined ? 'in_progress' : 'not_started';
    };
    const rewards = seed.rewards.map((reward, i) => ({
      id: `reward-${i}`,
      status: getRewardStatus(i),
      expiration_date: this.getDate(days[1] + 2),
      ...this.getRewardFields(reward),
    }));
    // Completing a mission clears `activeIndex`, so the stored counts show that the player has
    // joined.
    const hasJoined = activeIndex !== undefined || values.length > 0;
    const points = seed.rewards.flatMap(reward => ('points' in reward ? reward.points : []));
    return {
      id,
      name,
      description,
      missions,
      rewards,
      requirements: {game},
      status: isOver ? 'finished' : hasJoined ? 'active' : 'ongoing',
      image: {cover: this.world.pictures.getCoverUrl(seed)},
      schedule: {start_date: this.getDate(days[0]), end_date: this.getDate(days[1])},
      organizer: {id: seed.organizerId, name: this.world.organizers.get(seed.organizerId).name},
      reward_metadata: {
        total_points: points.reduce((sum, amount) => sum + amount, 0),
        count: rewards.length - points.length,
        reward_to_claim: rewards.some(({status}) => status === 'available'),
      },
    };
  }

  private getSeed(id: string): CampaignSeed {
    const seed = CAMPAIGNS.find(campaign => campaign.id === id);
    if (!seed) throw new HttpError(404, 'campaign_not_found', 'No such mission');
    return seed;
  }

  /** Counts new finished matches for the selected mission, and returns the player's progress. */
  private updateProgress(
    {id: playerId}: Player,
    {id, game, missions}: CampaignSeed,
  ): CampaignProgress {
    const key = `${playerId} ${id}`;
    const progress: CampaignProgress = this.progressByKey.get(key) ?? {
      values: [],
      countedMatchIds: new Set(),
      claimedIndexes: new Set(),
    };
    // Also stores a new object, so that changes which callers make to the returned progress are
    // kept.
    this.progressByKey.set(key, progress);
    const newMatches = this.world.matches.getFinishedMatches(
      match => match.game === game && !progress.countedMatchIds.has(match.id),
    );
    for (const match of newMatches) {
      // Marked before the checks, so a match that didn't count is not counted later, when another
      // mission is selected.
      progress.countedMatchIds.add(match.record.id);
      // Read in each round, because completing a mission clears `activeIndex`. With 2 of 3 wins
      // and two new ones, the first completes the mission, and the second is marked but adds
      // nothing.
      const {activeIndex, values} = progress;
      const mission = missions[activeIndex ?? -1];
      if (activeIndex === undefined || !mission) continue;
      if (!this.countsForMission(match, mission, playerId)) continue;
      values[activeIndex] = (values[activeIndex] ?? 0) + 1;
      if (values[activeIndex] === mission.target) progress.activeIndex = undefined;
    }
    return progress;
  }

  private countsForMission(
    {record}: FinishedMatch,
    {type, validCompetitions, minPartySize = 1}: MissionSeed,
    playerId: string,
  ): boolean {
    const [faction, team] =
      Object.entries(record.teams).find(([, {roster}]) =>
        roster.some(member => member.id === playerId),
      ) ?? [];
    // Skips matches without the player and those that finished before the sandbox started.
    if (!team || Date.parse(`${record.finishedAt}`) < this.startTime) return false;
    // Teams that aren't premade count as a party of 1, which satisfies missions without a minimum.
    const partySize = team.type === 'premade' ? team.roster.length : 1;
    const hasWon = record.summaryResults?.winner === faction;
    const isValidCompetition =
      !validCompetitions || validCompetitions.some(({id}) => id === record.entity.id);
    return (type === 'matches' || hasWon) && isValidCompetition && partySize >= minPartySize;
  }

  private getRewardFields(reward: RewardSeed) {
    if ('points' in reward) return {type: 'zelvan_points', points: {amount: reward.points}};
    // The remaining kinds of seed have one key, whose value is the name, such as `Saltworks
    // gloves`.
    const [name = ''] = Object.values(reward);
    const image = this.world.pictures.getCrestUrl({id: name});
    if ('item' in reward) return {type: 'shop_item', item: {name, image}};
    if ('code' in reward) return {type: 'code', code: {image_url: image, partner: {name}}};
    return {type: 'competition_entry', competition_entry: {name, image_url: image}};
  }

  private getDate(day: number): string {
    return new Date(this.startTime + day * DAY).toISOString();
  }
}

const getMissionFields = ({
  name = '',
  type,
  target,
  minPartySize,
  validCompetitions,
}: MissionSeed) => ({
  name,
  type,
  target,
  conditions: minPartySize ? [{type: 'minimum_party_size', party_size: {value: minPartySize}}] : [],
  valid_entities: {
    type: validCompetitions ? 'custom' : 'default',
    whitelist: validCompetitions?.map(({id, name}) => ({id, name})) ?? [],
  },
});
