import {GAMES, HUBS, MISSIONS, makeId, type NamedEntity, ORGANIZERS} from './story';

export interface MissionSeed {
  type: 'matches' | 'wins';
  target: number;
  name?: string;
  minPartySize?: number;
  /** If set, only matches of these hubs count. */
  validCompetitions?: NamedEntity[];
  isPremium?: boolean;
}

/** An amount of points, or the name of the item, partner or tournament that the reward is for. */
export type RewardSeed = {points: number} | {item: string} | {code: string} | {entry: string};

export interface CampaignSeed extends NamedEntity {
  game: string;
  organizerId: string;
  description?: string;
  /** The first and last day of the campaign, relative to the start of the sandbox. */
  days: [number, number];
  missions: MissionSeed[];
  /** Each completed mission earns the next reward, whichever mission it is. */
  rewards: RewardSeed[];
}

const createWinsMission = (target: number, overrides?: Partial<MissionSeed>): MissionSeed => ({
  type: 'wins',
  target,
  ...overrides,
});
const createMatchesMission = (target: number, overrides?: Partial<MissionSeed>) =>
  createWinsMission(target, {type: 'matches', ...overrides});

const createCampaignSeed = (
  number: number,
  name: string,
  game: NamedEntity,
  organizer: NamedEntity,
  days: [number, number],
): CampaignSeed => ({
  id: makeId(15, number),
  name,
  game: game.id,
  organizerId: organizer.id,
  days,
  description: 'Choose a mission and play: every one that you complete earns the next reward.',
  missions: [createMatchesMission(2), createWinsMission(3)],
  rewards: [{points: 250 * number}, {points: 500 * number}],
});

export const WARM_UP_CAMPAIGN = createCampaignSeed(
  2,
  'Weekend warm-up',
  GAMES.siege,
  ORGANIZERS.zelvan,
  [-1, 3],
);

/** The game Driftline has no active campaign, so that the app offers to request one. */
export const CAMPAIGNS: CampaignSeed[] = [
  {
    ...MISSIONS.fiveWins,
    game: GAMES.siege.id,
    days: [-9, 12],
    description:
      'Northwind Events pays for **every streak** of this season. Choose a mission, play your matches, and climb the ladder of rewards: points first, then gloves, a code of our partner and a seat in the season final. You may change your mission at any time, and what you have reached is kept.',
    missions: [
      createWinsMission(5),
      createMatchesMission(10, {
        validCompetitions: [HUBS.evening, HUBS.openLeague, HUBS.nightOwls],
      }),
      createWinsMission(3, {name: 'Together', minPartySize: 3}),
      createWinsMission(20, {name: 'The long road', isPremium: true}),
    ],
    rewards: [
      {points: 12_500},
      {item: 'Saltworks gloves'},
      {code: 'Lantern Audio'},
      {entry: 'Season final'},
    ],
  },
  WARM_UP_CAMPAIGN,
  createCampaignSeed(3, 'Harbour nights', GAMES.siege, ORGANIZERS.lantern, [-4, 40]),
  createCampaignSeed(4, 'Last one standing', GAMES.pubgMobile, ORGANIZERS.lantern, [-2, 9]),
  createCampaignSeed(5, 'Autumn laps', GAMES.drift, ORGANIZERS.zelvan, [-40, -10]),
  {
    ...createCampaignSeed(6, 'Basement marathon', GAMES.siege, ORGANIZERS.basement, [-60, -30]),
    picture: 'missing',
  },
];
