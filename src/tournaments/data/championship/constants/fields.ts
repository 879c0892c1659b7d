import {IN_MILLISECONDS} from '#/core/time/units';
import type {ChampionshipStatus} from '../types';
import {FORMATS} from './formats';

const flags = (statuses: ChampionshipStatus[], value = true) =>
  Object.fromEntries(statuses.map(status => [status, value]));
const lockedIn = (...statuses: ChampionshipStatus[]) => ({disabledStatus: flags(statuses)});

const FROM_START: ChampionshipStatus[] = ['started', 'finished', 'cancelled'];
const FROM_SCHEDULING: ChampionshipStatus[] = ['scheduling', ...FROM_START];
const FROM_ADJUSTMENT: ChampionshipStatus[] = ['adjustment', ...FROM_SCHEDULING];
const FROM_SEEDING: ChampionshipStatus[] = ['seeding', ...FROM_ADJUSTMENT];
const FROM_CHECK_IN: ChampionshipStatus[] = ['checkin', ...FROM_SEEDING];
/** The structure may still be changed while the seeding is adjusted. */
const STRUCTURE_LOCKED = lockedIn('seeding', ...FROM_SCHEDULING);

const CUSTOM = {translateTag: 'CUSTOM', isCustom: true};
const ON_HOLD = {label: 'ON-HOLD', tierPermission: 'allowedToSetOnHold'};

const HOUR = 3600;
const DAY = 24 * HOUR;
const duration = (
  value: number,
  translateTag: string,
  translateValues: Record<string, number>,
) => ({value, translateTag, translateValues});

/** What an organizer can set, within which limits, and in which statuses no longer. */
export const FIELDS = {
  name: {pattern: /^([a-zA-Z0-9][_:&'" \-()[\]|]{0,3})+$/, min: 3, max: 100},
  checkinEnabled: lockedIn(...FROM_CHECK_IN),
  substitutes: lockedIn(...FROM_ADJUSTMENT),
  maxSubstitutes: {min: 0, max: 10, default: 3, clear: 0, ...lockedIn(...FROM_ADJUSTMENT)},
  maxSubstitutions: {min: 0, max: 100, default: 100, clear: 0, ...lockedIn(...FROM_ADJUSTMENT)},
  checkinStart: {
    options: [
      {translateTag: 'ONE-HOUR-BEFORE-JOINING-CLOSES', deltaMillis: IN_MILLISECONDS.ONE_HOUR},
      CUSTOM,
    ],
    ...lockedIn(...FROM_CHECK_IN),
  },
  manageRoster: {
    warningStatus: flags(['started']),
    ...lockedIn('adjustment', 'scheduling', 'finished', 'cancelled'),
  },
  checkinClear: {
    options: [
      {
        translateTag: '____-MINUTES-BEFORE-JOINING-CLOSES',
        translateValues: {minutes: 30},
        deltaMillis: 30 * IN_MILLISECONDS.ONE_MINUTE,
      },
      CUSTOM,
    ],
    ...lockedIn(...FROM_CHECK_IN),
  },
  description: {max: 4000},
  leaderboardPoints: {pointsPer: {kills: {settingsTag: 'POINTS-PER-KILL'}}, ...STRUCTURE_LOCKED},
  slots: {min: 2, max: 128, superUserMax: 1024, ...lockedIn(...FROM_ADJUSTMENT)},
  autoStart: {
    disabledStatus: {
      ...flags(['created', 'join', 'checkin', 'seeding', 'adjustment'], false),
      ...flags([...FROM_SCHEDULING, 'paid']),
    },
  },
  totalGroups: {
    min: 1,
    max: 5000,
    confirmationStatus: flags(['adjustment']),
    availableOnType: ['roundRobin', 'swiss'],
    ...STRUCTURE_LOCKED,
  },
  roundCount: {min: 1, max: 40, availableOnType: ['swiss', 'stage'], ...STRUCTURE_LOCKED},
  type: FORMATS,
  afkAction: {
    value: 'afkAction',
    options: [
      {value: 'NO_ACTION', ...ON_HOLD},
      {value: 'AUTOWIN', label: 'AUTO-WIN'},
    ],
    ...STRUCTURE_LOCKED,
  },
  autoVote: {
    value: 'time_out_select_random',
    options: [
      {value: false, ...ON_HOLD},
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
    ...lockedIn(...FROM_START),
  },
  matchConfiguration: {noVotingTypes: ['stage', 'ffaLeague'], ...lockedIn('seeding', 'scheduling')},
  roundsConfiguration: {
    min: 1,
    max: 30,
    availableOnType: ['stage', 'ffaLeague'],
    supportDelimiter: ['stage'],
    ...STRUCTURE_LOCKED,
  },
  subscriptionStart: lockedIn('join', ...FROM_CHECK_IN),
  subscriptionEnd: lockedIn(...FROM_SEEDING),
  schedule: lockedIn(...FROM_SCHEDULING),
  matchReScheduleConfiguration: {
    default: {maxDaysAfter: DAY, maxDaysBefore: DAY, maxHoursAfter: HOUR, maxHoursBefore: HOUR},
    ...lockedIn(...FROM_SCHEDULING),
  },
  responseTimeout: {
    options: [
      duration(HOUR / 2, '____-MINUTES', {minutes: 30}),
      duration(HOUR, '____-HOUR', {hours: 1}),
      ...[2, 3, 4, 5, 6, 8, 12, 18, 24].map(hours => ({
        ...duration(hours * HOUR, '____-HOURS', {hours}),
        ...(hours === 6 && {recommended: true}),
      })),
      ...[2, 3, 4, 5, 6, 7, 14, 28].map(days => duration(days * DAY, '____-DAYS', {days})),
    ],
  },
  startCompetition: {
    disabledStatus: {...flags(['created', 'join', ...FROM_CHECK_IN]), adjustment: false},
  },
  spectators: {max: 10, ...lockedIn(...FROM_START)},
  queueConfiguration: lockedIn(...FROM_SEEDING, 'paid'),
  emailDomainsWhitelistDomains: {
    // Domains between commas. A run of separators can be read in one way only, or it would take for ever.
    pattern:
      /^[\s,]*([\w-]+\.)*[a-zA-Z0-9][\w-]+\.[a-zA-Z]{2,11}(\s*,[\s,]*([\w-]+\.)*[a-zA-Z0-9][\w-]+\.[a-zA-Z]{2,11})*[\s,]*$/,
  },
  scoreDifferenceEnabled: {
    availableOnType: ['roundRobin'],
    ...lockedIn('seeding', ...FROM_SCHEDULING, 'paid'),
  },
};

const VOTING_MINUTES = 6;

export const GAME_MODE = {
  TRANSLATIONS: {expire_seconds: {translateTag: 'VOTING-TIME'}},
  OPTIONS: {
    expire_seconds: [1, 2, 3, 4, 5, 6, 7, 8].map(minutes =>
      duration(
        minutes * 60,
        minutes === VOTING_MINUTES ? '____-MINUTES-RECOMMENDED' : '____-MINUTES',
        {minutes},
      ),
    ),
  },
  RECOMMENDED: {expire_seconds: VOTING_MINUTES * 60},
};
