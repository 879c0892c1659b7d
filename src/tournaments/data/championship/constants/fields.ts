/*
 * Holds the limits, options and status rules of the championship settings, and the options for
 * voting times. The status lists build on each other, from the latest statuses back to the
 * check-in, and become the maps in `disabledStatus`, where true marks a status in which the
 * setting is locked. Spreading such a map into a field sets the whole `disabledStatus`, so a
 * second spread would replace the first one. That is why autoStart and startCompetition, which mix
 * true and false, write out their maps. All of this is data, and the code that uses it has to
 * apply the rules.
 */
import {IN_MILLISECONDS} from '#/core/time/units';
import type {ChampionshipStatus} from '../types';
import {FORMATS} from './formats';

/**
 * Gives each listed status the same value, so ['started'] becomes {started: true}. autoStart
 * passes false to name the statuses that stay open. A status that isn't listed reads as undefined,
 * which is falsy too.
 */
const createStatusMap = (statuses: ChampionshipStatus[], value = true) =>
  Object.fromEntries(statuses.map(status => [status, value]));
/**
 * The result can be a whole field, as in `schedule`, or be spread beside other limits, as in
 * `slots`.
 */
const disableInStatuses = (...statuses: ChampionshipStatus[]) => ({
  disabledStatus: createStatusMap(statuses),
});

/**
 * The base of the lists below. A status added here also joins each longer list and
 * STRUCTURE_LOCKED.
 */
const STARTED_OR_LATER: ChampionshipStatus[] = ['started', 'finished', 'cancelled'];
const SCHEDULING_OR_LATER: ChampionshipStatus[] = ['scheduling', ...STARTED_OR_LATER];
/**
 * Contains "adjustment" but not "seeding", the reverse of STRUCTURE_LOCKED. Fields such as `slots`
 * are therefore open during the seeding and locked from the adjustment on.
 */
const ADJUSTMENT_OR_LATER: ChampionshipStatus[] = ['adjustment', ...SCHEDULING_OR_LATER];
const SEEDING_OR_LATER: ChampionshipStatus[] = ['seeding', ...ADJUSTMENT_OR_LATER];
/**
 * Holds seven statuses, from "checkin" to "cancelled". "created", "join" and "paid" are in none of
 * these lists, so a field that needs them names them itself, as `subscriptionStart` does with
 * "join". startCompetition spreads this list and then sets `adjustment` to false, which has to
 * come last to win.
 */
const CHECK_IN_OR_LATER: ChampionshipStatus[] = ['checkin', ...SEEDING_OR_LATER];
/**
 * Locks the tournament's structure once the seeding has begun, except in the status "adjustment".
 */
const STRUCTURE_LOCKED = disableInStatuses('seeding', ...SCHEDULING_OR_LATER);

/**
 * Has no `deltaMillis`, unlike the options listed before it, so check `isCustom` before
 * calculating a time from an option.
 */
const CUSTOM_OPTION = {translateTag: 'CUSTOM', isCustom: true};
/**
 * Shared by afkAction and autoVote, which each add their own `value`: 'NO_ACTION' in the first and
 * false in the second.
 */
const ON_HOLD_OPTION = {label: 'ON-HOLD', tierPermission: 'allowedToSetOnHold'};

/**
 * Counted in seconds, as createDurationOption expects, while the check-in options use
 * milliseconds. HOUR / 2 gives 1800 and is shown with {minutes: 30}. 6 * HOUR gives 21600, the one
 * response timeout that is marked as recommended.
 */
const HOUR = 3600;
/**
 * The longest response timeout is 28 * DAY, which is 28 * 86400 = 2419200 seconds.
 */
const DAY = 24 * HOUR;
/** Creates an option for a duration in seconds. The web site shows the text for `translateTag`. */
const createDurationOption = (
  value: number,
  translateTag: string,
  translateValues: Record<string, number>,
) => ({value, translateTag, translateValues});

/**
 * The settings that organizers can change, with their limits and the statuses in which they are
 * locked.
 */
export const FIELDS = {
  name: {pattern: /^([a-zA-Z0-9][_:&'" \-()[\]|]{0,3})+$/, min: 3, max: 100},
  checkinEnabled: disableInStatuses(...CHECK_IN_OR_LATER),
  substitutes: disableInStatuses(...ADJUSTMENT_OR_LATER),
  maxSubstitutes: {
    min: 0,
    max: 10,
    default: 3,
    clear: 0,
    ...disableInStatuses(...ADJUSTMENT_OR_LATER),
  },
  maxSubstitutions: {
    min: 0,
    max: 100,
    default: 100,
    clear: 0,
    ...disableInStatuses(...ADJUSTMENT_OR_LATER),
  },
  checkinStart: {
    options: [
      {translateTag: 'ONE-HOUR-BEFORE-JOINING-CLOSES', deltaMillis: IN_MILLISECONDS.ONE_HOUR},
      CUSTOM_OPTION,
    ],
    ...disableInStatuses(...CHECK_IN_OR_LATER),
  },
  manageRoster: {
    warningStatus: createStatusMap(['started']),
    ...disableInStatuses('adjustment', 'scheduling', 'finished', 'cancelled'),
  },
  checkinClear: {
    options: [
      {
        translateTag: '____-MINUTES-BEFORE-JOINING-CLOSES',
        translateValues: {minutes: 30},
        deltaMillis: 30 * IN_MILLISECONDS.ONE_MINUTE,
      },
      CUSTOM_OPTION,
    ],
    ...disableInStatuses(...CHECK_IN_OR_LATER),
  },
  description: {max: 4000},
  leaderboardPoints: {pointsPer: {kills: {settingsTag: 'POINTS-PER-KILL'}}, ...STRUCTURE_LOCKED},
  slots: {min: 2, max: 128, superUserMax: 1024, ...disableInStatuses(...ADJUSTMENT_OR_LATER)},
  autoStart: {
    disabledStatus: {
      ...createStatusMap(['created', 'join', 'checkin', 'seeding', 'adjustment'], false),
      ...createStatusMap([...SCHEDULING_OR_LATER, 'paid']),
    },
  },
  totalGroups: {
    min: 1,
    max: 5000,
    confirmationStatus: createStatusMap(['adjustment']),
    availableOnType: ['roundRobin', 'swiss'],
    ...STRUCTURE_LOCKED,
  },
  roundCount: {min: 1, max: 40, availableOnType: ['swiss', 'stage'], ...STRUCTURE_LOCKED},
  type: FORMATS,
  afkAction: {
    value: 'afkAction',
    options: [
      {value: 'NO_ACTION', ...ON_HOLD_OPTION},
      {value: 'AUTOWIN', label: 'AUTO-WIN'},
    ],
    ...STRUCTURE_LOCKED,
  },
  autoVote: {
    value: 'time_out_select_random',
    options: [
      {value: false, ...ON_HOLD_OPTION},
      {value: true, label: 'AUTO-VOTE'},
    ],
    ...STRUCTURE_LOCKED,
  },
  membershipType: {
    free: {value: 'free', translateTag: 'FREE'},
    premium: {value: 'premium', translateTag: 'PREMIUM'},
  },
  joinPolicy: {
    public: {value: 'public', translateTag: 'PUBLIC'},
    invitedOnly: {value: 'invitedOnly', translateTag: 'INVITATION-ONLY'},
    ...disableInStatuses(...STARTED_OR_LATER),
  },
  matchConfiguration: {
    noVotingTypes: ['stage', 'ffaLeague'],
    ...disableInStatuses('seeding', 'scheduling'),
  },
  roundsConfiguration: {
    min: 1,
    max: 30,
    availableOnType: ['stage', 'ffaLeague'],
    supportDelimiter: ['stage'],
    ...STRUCTURE_LOCKED,
  },
  subscriptionStart: disableInStatuses('join', ...CHECK_IN_OR_LATER),
  subscriptionEnd: disableInStatuses(...SEEDING_OR_LATER),
  schedule: disableInStatuses(...SCHEDULING_OR_LATER),
  matchReScheduleConfiguration: {
    default: {maxDaysAfter: DAY, maxDaysBefore: DAY, maxHoursAfter: HOUR, maxHoursBefore: HOUR},
    ...disableInStatuses(...SCHEDULING_OR_LATER),
  },
  responseTimeout: {
    options: [
      createDurationOption(HOUR / 2, '____-MINUTES', {minutes: 30}),
      createDurationOption(HOUR, '____-HOUR', {hours: 1}),
      ...[2, 3, 4, 5, 6, 8, 12, 18, 24].map(hours => ({
        ...createDurationOption(hours * HOUR, '____-HOURS', {hours}),
        ...(hours === 6 && {recommended: true}),
      })),
      ...[2, 3, 4, 5, 6, 7, 14, 28].map(days =>
        createDurationOption(days * DAY, '____-DAYS', {days}),
      ),
    ],
  },
  startCompetition: {
    disabledStatus: {
      ...createStatusMap(['created', 'join', ...CHECK_IN_OR_LATER]),
      adjustment: false,
    },
  },
  spectators: {max: 10, ...disableInStatuses(...STARTED_OR_LATER)},
  queueConfiguration: disableInStatuses(...SEEDING_OR_LATER, 'paid'),
  emailDomainsWhitelistDomains: {
    // Comma-separated domains. Keep the separators unambiguous, because checking an invalid text
    // could otherwise take very long.
    pattern:
      /^[\s,]*([\w-]+\.)*[a-zA-Z0-9][\w-]+\.[a-zA-Z]{2,11}(\s*,[\s,]*([\w-]+\.)*[a-zA-Z0-9][\w-]+\.[a-zA-Z]{2,11})*[\s,]*$/,
  },
  scoreDifferenceEnabled: {
    availableOnType: ['roundRobin'],
    ...disableInStatuses('seeding', ...SCHEDULING_OR_LATER, 'paid'),
  },
};

/**
 * Has to be one of the minutes from 1 to 8 that are listed below, or no option would get the
 * recommended text. It also sets RECOMMENDED to 6 * 60 = 360 seconds, the same value as that
 * option has.
 */
const VOTING_MINUTES = 6;

/** Texts and options for the time in which players can vote on a match's settings. */
export const GAME_MODE = {
  TRANSLATIONS: {expire_seconds: {translateTag: 'VOTING-TIME'}},
  OPTIONS: {
    expire_seconds: [1, 2, 3, 4, 5, 6, 7, 8].map(minutes =>
      createDurationOption(
        minutes * 60,
        minutes === VOTING_MINUTES ? '____-MINUTES-RECOMMENDED' : '____-MINUTES',
        {minutes},
      ),
    ),
  },
  RECOMMENDED: {expire_seconds: VOTING_MINUTES * 60},
};
