/*
 * Groups the statuses of championships, matches and subscriptions into tables that answer what is
 * shown or allowed at each moment. The rows of `STATUS` are put together by spreading shared
 * fragments, where a later property replaces an earlier one. The status lists are built by small
 * typed functions that reject unknown names. Everything is evaluated once, from top to bottom,
 * when the module loads, so a fragment or list must stay above the code that spreads it.
 */
import type {MessageKey} from '#/l10n/sharedMessages';
import type {MatchState} from '#/matchmaking/data/match/types';
import type {SubscriptionStatus} from '../../subscriptions/types';
import type {ChampionshipStatus} from '../types';

type StatusFlag =
  | 'firstMatch'
  | 'canLeave'
  | 'teamfinder'
  | 'teamsTab'
  | 'groups'
  | 'standingsTab'
  | 'importTeamsEnabled'
  | 'simulateSlots'
  | 'slotsBase'
  | 'adjustmentCTA'
  | 'matchConfigWarning'
  | 'showDummyMatch';

/**
 * A flag is either `true` or absent, and `false` doesn't type-check. Readers must therefore test
 * for truthiness: `STATUS.paid.groups` is `undefined`, not `false`.
 */
export interface StatusRow extends Partial<Record<StatusFlag, true>> {
  /**
   * Repeats the row's key in `STATUS`. The keys there are plain strings, so the compiler doesn't
   * notice if the two differ.
   */
  code: ChampionshipStatus;
  /**
   * Absent in statuses that offer no action, such as `created`, `seeding` and `cancelled`.
   */
  action?: 'join' | 'matchroom' | 'results';
  /**
   * A plain string rather than a `MessageKey`, so a misspelled key still compiles.
   */
  message?: string;
  /** Which matches are shown. The values are keys of `MATCHES.stateGroups`. */
  matches: readonly ('upcoming' | 'ongoing' | 'past')[];
}

/**
 * Without `as const`, `matches` would widen to `string[]` and the rows that spread this fragment
 * would no longer fit `StatusRow`.
 */
const BEFORE_PLAY = {firstMatch: true, matches: ['upcoming']} as const;
const OPEN = {
  ...BEFORE_PLAY,
  canLeave: true,
  teamfinder: true,
  importTeamsEnabled: true,
  simulateSlots: true,
  slotsBase: true,
} as const;
const JOINABLE = {...OPEN, action: 'join', message: 'join', teamsTab: true} as const;
/**
 * Extends `BEFORE_PLAY` and not `OPEN`, so flags such as `canLeave` and `teamfinder` end once
 * seeding begins.
 */
const CLOSED = {...BEFORE_PLAY, message: 'startTime', teamsTab: true} as const;
/**
 * Has no `matches`, which `StatusRow` requires, so whatever spreads this must add its own, as
 * `started` and `OVER` do.
 */
const PLAYED = {teamsTab: true, standingsTab: true, matchConfigWarning: true} as const;
const OVER = {...PLAYED, action: 'results', message: 'finished', matches: ['past']} as const;

/** What players and organizers can see and do in each status of a championship. */
export const STATUS: Readonly<Record<string, StatusRow | undefined>> = {
  created: {code: 'created', ...OPEN, message: 'joinTime'},
  join: {code: 'join', ...JOINABLE},
  checkin: {code: 'checkin', ...JOINABLE},
  seeding: {code: 'seeding', ...CLOSED},
  adjustment: {code: 'adjustment', ...CLOSED, groups: true, adjustmentCTA: true},
  scheduling: {code: 'scheduling', ...CLOSED, groups: true, matchConfigWarning: true},
  started: {
    code: 'started',
    ...PLAYED,
    action: 'matchroom',
    message: 'ongoing',
    groups: true,
    matches: ['ongoing', 'upcoming', 'past'],
    showDummyMatch: true,
  },
  finished: {code: 'finished', ...OVER, groups: true},
  paid: {code: 'paid', ...OVER},
  cancelled: {code: 'cancelled', matches: ['past'], matchConfigWarning: true},
};

/**
 * Returns its arguments unchanged as an array. Its use is the parameter type, which checks every
 * name against `ChampionshipStatus`.
 */
const createStatusList = (...list: ChampionshipStatus[]): readonly ChampionshipStatus[] => list;
const createSubscriptionStatusList = (
  ...list: SubscriptionStatus[]
): readonly SubscriptionStatus[] => list;

const UPCOMING = createStatusList('created', 'join', 'checkin');
/**
 * Comes to `created`, `join`, `checkin`, `seeding`, `adjustment` and `scheduling`. A status added
 * to `UPCOMING` also lands here and in each list that spreads either one.
 */
const NOT_STARTED = createStatusList(...UPCOMING, 'seeding', 'adjustment', 'scheduling');

/**
 * The lists overlap, because each answers its own question. Some reuse `UPCOMING` or `NOT_STARTED`
 * and change with them, while others, such as `CAN_CHANGE_JOIN_SETTINGS`, spell out their statuses
 * and must be edited separately. `CAN_ELIMINATE_SUBSCRIPTION_STATUS` holds statuses of
 * subscriptions, not of championships.
 */
export const GROUP_STATUS = {
  SEARCHABLE_STAGES: createStatusList(
    'checkin',
    'join',
    'seeding',
    'adjustment',
    'scheduling',
    'started',
    'finished',
  ),
  FINISHED_STATUS: createStatusList('finished', 'cancelled'),
  FINISHED_OK_STATUS: createStatusList('finished'),
  CAN_MANUALLY_SEED: createStatusList('adjustment'),
  CAN_SET_ANTI_CHEAT: UPCOMING,
  CAN_CHANGE_PRIZES: UPCOMING,
  CAN_CHANGE_JOIN_SETTINGS: createStatusList('created', 'checkin', 'join'),
  CAN_CHANGE_JOIN_SCREENING: createStatusList('created', 'checkin', 'join'),
  CAN_CHANGE_RESULTS_TOGGLE: NOT_STARTED,
  CAN_BE_COPIED: createStatusList(...NOT_STARTED, 'started', 'finished', 'cancelled'),
  ALL_BUT_CANCELLED: createStatusList(...NOT_STARTED, 'started', 'finished'),
  CAN_ACCEPT_COPY: createStatusList(...UPCOMING, 'seeding', 'adjustment'),
  CAN_ELIMINATE_SUBSCRIPTION_STATUS: createSubscriptionStatusList(
    'joined',
    'playing',
    'checkedIn',
    'finished',
  ),
  MANAGE_PLAYERS_SUBSCRIPTION_BLOCK_STATUS: createStatusList('join', 'checkin'),
  MANAGE_PLAYERS_STATUS: createStatusList('join', 'checkin', 'seeding', 'started'),
  CAN_DISPLAY_MATCHES: createStatusList('started', 'finished'),
  UPCOMING,
  ONGOING: createStatusList('seeding', 'adjustment', 'scheduling', 'started'),
  UPCOMING_ONGOING: createStatusList(...UPCOMING, 'adjustment', 'seeding', 'scheduling', 'started'),
  SHOW_SCHEDULE_DESCRIPTION: NOT_STARTED,
};

/**
 * The statuses that belong to each phase of a tournament. "seeding" and "adjustment" count as
 * upcoming here, but as ongoing in `GROUP_STATUS`. "paid" and "cancelled" have no phase.
 */
export const CHAMPIONSHIPS = {
  stateGroups: {
    upcoming: createStatusList(...UPCOMING, 'seeding', 'adjustment'),
    ongoing: createStatusList('scheduling', 'started'),
    finished: createStatusList('finished'),
  },
};

const upcoming: readonly MatchState[] = ['SCHEDULED'];
const ongoing: readonly MatchState[] = [
  'CHECK_IN',
  'SUBSTITUTION',
  'CAPTAIN_PICK',
  'VOTING',
  'CONFIGURING',
  'READY',
  'ONGOING',
  'MANUAL_RESULT',
  'PAUSED',
  'ABORTED',
];
const past: readonly MatchState[] = ['FINISHED', 'CANCELLED'];

/**
 * The three groups don't overlap, so `all` has 1 + 10 + 2 = 13 states without duplicates. A new
 * `MatchState` has to be added to a group by hand, as the compiler doesn't report one that is left
 * out.
 */
export const MATCHES = {
  stateGroups: {all: [...upcoming, ...ongoing, ...past], upcoming, ongoing, past},
};

export const SUBSCRIPTIONS = {
  ACTIVE_STATUS_CODES: createSubscriptionStatusList(
    'qualified',
    'disqualifiedPending',
    'joined',
    'checkedIn',
    'playing',
    'qualifiedPending',
  ),
};

/**
 * `code` becomes the key in `SUBSCRIPTION_STATUS`, so it must be unique there, or the later row
 * would win. Labels may repeat: `preRegistered` and `preJoined` both read `registered`.
 */
const createStatusLabel = (
  code: SubscriptionStatus,
  translateTag: string,
  intlKey: MessageKey,
) => ({
  code,
  translateTag,
  intlKey,
});

/** Maps each status of a tournament entry (`subscription`) to its label. */
export const SUBSCRIPTION_STATUS: Readonly<
  Record<string, ReturnType<typeof createStatusLabel> | undefined>
> = Object.fromEntries(
  [
    createStatusLabel('preRegistered', 'REGISTERED', 'registered'),
    createStatusLabel('registered', 'REGISTERED', 'registered'),
    createStatusLabel('preJoined', 'REGISTERED', 'registered'),
    createStatusLabel('joined', 'JOINED', 'joined'),
    createStatusLabel('checkedIn', 'CHECKED-IN', 'checkedIn'),
    createStatusLabel('playing', 'PLAYING', 'playing'),
    createStatusLabel('disqualified', 'ELIMINATED', 'eliminated'),
    createStatusLabel('disqualifiedPending', 'ELIMINATED', 'eliminated'),
    createStatusLabel('qualified', 'QUALIFIED', 'qualified'),
    createStatusLabel('qualifiedPending', 'QUALIFIED', 'qualified'),
    createStatusLabel('cancelled', 'CANCELLED', 'cancelled'),
    createStatusLabel('eliminated', 'ELIMINATED', 'eliminated'),
    createStatusLabel('finished', 'FINISHED', 'finished'),
  ].map(row => [row.code, row]),
);

export const LIFECYCLE_COMMANDS = {
  START_SUBSCRIPTION: {value: 'startSubscription'},
  START_CHECK_IN: {value: 'startCheckin'},
  CLEAR_CHECK_IN: {value: 'clearCheckin'},
  START_SEEDING: {value: 'startSeeding'},
  START_COMPETITION: {value: 'startCompetition'},
  FINISH_COMPETITION: {value: 'finishCompetition'},
  CANCEL_COMPETITION: {value: 'cancelCompetition', disabledStatus: {cancelled: true}},
  REVERT_TO_JOIN: {value: 'revertToJoin'},
} as const;
/**
 * The union of the `value` strings above, so a new command extends it automatically. This depends
 * on `as const`, without which the type would be just `string`.
 */
export type LifecycleCommand =
  (typeof LIFECYCLE_COMMANDS)[keyof typeof LIFECYCLE_COMMANDS]['value'];
