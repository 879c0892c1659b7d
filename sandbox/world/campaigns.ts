import {Refusal} from '../http';
import {CAMPAIGNS, type CampaignSeed, type MissionSeed, type RewardSeed} from './campaignSeeds';
import {PRODUCTS} from './memberships';
import type {Player} from './players';
import {crowdIds, gameOf, MISSIONS, makeId} from './story';
import type {World} from './world';

const DAY = 24 * 3_600_000;

/** How far one player has come in one campaign. Missions and rewards go by their place. */
interface Progress {
  values: number[];
  active?: number;
  /** The matches that are over, and count no more. */
  past: Set<string>;
  claimed: Set<number>;
}

const placeOf = (id = '') => Number(id.split('-').at(-1));

/** Missions and their rewards. Progress is counted from the finished matches when it is read. */
export class Campaigns {
  private readonly begin: number;
  private readonly progress = new Map<string, Progress>();
  private played = 0;

  constructor(private readonly world: World) {
    this.begin = world.now();
    const progress = {
      values: [5, 4],
      active: 1,
      past: new Set<string>(),
      claimed: new Set<number>(),
    };
    this.progress.set(`${world.demoPlayer.id} ${MISSIONS.fiveWins.id}`, progress);
  }

  of(player: Player) {
    return CAMPAIGNS.map(({id}) => this.record(player, id));
  }

  select(player: Player, id: string, missionId: string) {
    const {missions, status} = this.record(player, id);
    if (status === 'finished') throw new Refusal(409, 'campaign_over', 'This mission has ended');
    if (missions.find(mission => mission.id === missionId)?.status !== 'available') {
      throw new Refusal(409, 'mission_not_available', 'This mission cannot be selected');
    }
    this.progressOf(player, this.seed(id)).active = placeOf(missionId);
    return this.record(player, id);
  }

  claim(player: Player, id: string, rewardId: string) {
    const reward = this.record(player, id).rewards.find(other => other.id === rewardId);
    if (reward?.status !== 'available') {
      throw new Refusal(409, 'reward_not_available', 'This reward cannot be claimed');
    }
    this.progressOf(player, this.seed(id)).claimed.add(placeOf(rewardId));
    player.zelvan_points += 'points' in reward ? (reward.points?.amount ?? 0) : 0;
    const {rewards, reward_metadata} = this.record(player, id);
    return {id, rewards, reward_metadata};
  }

  /** Plays a match that counts for each mission that the player has chosen; gives their number. */
  winMatches(player: Player): number {
    const chosen = CAMPAIGNS.flatMap(seed => {
      const mission = seed.missions[this.progressOf(player, seed).active ?? -1];
      return mission ? {mode: gameOf(seed.game), place: mission.places?.[0]} : [];
    });
    for (const {mode, place} of chosen) {
      const id = `1-${makeId(15, 1000 + ++this.played)}`;
      const players = [player.id, ...crowdIds(mode.teamSize * mode.factions - 1)];
      const teams = Array.from({length: mode.factions}, (_, i) => {
        const roster = players.slice(i * mode.teamSize, (i + 1) * mode.teamSize);
        const {id: leader, nickname} = this.world.player(roster[0] ?? '');
        return {
          id: `${id}-${i}`,
          name: `team_${nickname}`,
          type: 'premade' as const,
          leader,
          roster,
        };
      });
      const entity = {id: place?.id ?? makeId(91, 1), type: place ? 'hub' : 'matchmaking'};
      const fields = {entity, entityCustom: {}, region: 'EU', schedule: this.date(0)};
      this.world.matches.schedule({id, mode, teams, fields, scores: teams.map((_, i) => 13 - i)});
      this.world.matches.finish(id);
    }
    return chosen.length;
  }

  record(player: Player, id: string) {
    const seed = this.seed(id);
    const {name, description, game, days} = seed;
    const {values, active, claimed} = this.progressOf(player, seed);
    const isOver = this.begin + days[1] * DAY < this.world.now();
    const isLocked = !this.world.memberships.has(player, PRODUCTS.premium);
    const missions = seed.missions.map((mission, i) => {
      let status = mission.isPremium && isLocked ? 'upgrade' : 'available';
      if (i === active) status = 'active';
      if ((values[i] ?? 0) >= mission.target) status = 'complete';
      return {id: `mission-${i}`, status, value: values[i], ...missionFields(mission)};
    });
    const earned = missions.filter(({status}) => status === 'complete').length;
    const rewards = seed.rewards.map((reward, i) => {
      let status = i === earned && active !== undefined ? 'in_progress' : 'not_started';
      if (i < earned) status = claimed.has(i) ? 'claimed' : 'available';
      return {
        id: `reward-${i}`,
        status,
        expiration_date: this.date(days[1] + 2),
        ...this.rewardFields(reward),
      };
    });
    const hasJoined = active !== undefined || values.length > 0;
    const points = seed.rewards.flatMap(reward => ('points' in reward ? reward.points : []));
    return {
      id,
      name,
      description,
      missions,
      rewards,
      requirements: {game},
      status: isOver ? 'finished' : hasJoined ? 'active' : 'ongoing',
      image: {cover: this.world.pictures.cover(seed)},
      schedule: {start_date: this.date(days[0]), end_date: this.date(days[1])},
      organizer: {id: seed.organizerId, name: this.world.organizers.get(seed.organizerId).name},
      reward_metadata: {
        total_points: points.reduce((sum, amount) => sum + amount, 0),
        count: rewards.length - points.length,
        reward_to_claim: rewards.some(({status}) => status === 'available'),
      },
    };
  }

  private seed(id: string): CampaignSeed {
    const seed = CAMPAIGNS.find(campaign => campaign.id === id);
    if (!seed) throw new Refusal(404, 'campaign_not_found', 'No such mission');
    return seed;
  }

  /** Each match counts once, for the mission that was chosen when it ended. */
  private progressOf({id: playerId}: Player, {id, game, missions}: CampaignSeed): Progress {
    const key = `${playerId} ${id}`;
    const progress: Progress = this.progress.get(key) ?? {
      values: [],
      past: new Set(),
      claimed: new Set(),
    };
    this.progress.set(key, progress);
    const ended = this.world.matches.finished(
      match => match.game === game && !progress.past.has(match.id),
    );
    for (const {record: match} of ended) {
      progress.past.add(match.id);
      const {active, values} = progress;
      const own = Object.entries(match.teams).find(([, {roster}]) =>
        roster.some(member => member.id === playerId),
      );
      const mission = missions[active ?? -1];
      if (
        active === undefined ||
        !mission ||
        !own ||
        Date.parse(`${match.finishedAt}`) < this.begin
      )
        continue;
      const [faction, {type, roster}] = own;
      const counts =
        (mission.type === 'matches' || match.summaryResults?.winner === faction) &&
        (mission.places?.some(place => place.id === match.entity.id) ?? true) &&
        (type === 'premade' ? roster.length : 1) >= (mission.party ?? 1);
      if (counts) values[active] = (values[active] ?? 0) + 1;
      if (values[active] === mission.target) progress.active = undefined;
    }
    return progress;
  }

  private rewardFields(reward: RewardSeed) {
    if ('points' in reward) return {type: 'zelvan_points', points: {amount: reward.points}};
    const [name = ''] = Object.values(reward);
    const image = this.world.pictures.crest({id: name});
    if ('item' in reward) return {type: 'shop_item', item: {name, image}};
    if ('code' in reward) return {type: 'code', code: {image_url: image, partner: {name}}};
    return {type: 'competition_entry', competition_entry: {name, image_url: image}};
  }

  private date(day: number): string {
    return new Date(this.begin + day * DAY).toISOString();
  }
}

const missionFields = ({name = '', type, target, party, places}: MissionSeed) => ({
  name,
  type,
  target,
  conditions: party ? [{type: 'minimum_party_size', party_size: {value: party}}] : [],
  valid_entities: {
    type: places ? 'custom' : 'default',
    whitelist: places?.map(({id, name}) => ({id, name})) ?? [],
  },
});
