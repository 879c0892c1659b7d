/*
 * Holds the fixed tables that describe matches: their states, groups of states, timers, linked
 * entities and policy options. Two small builders expand short argument lists into uniform entries
 * when the module loads, and `MATCH_CONSTANTS` collects the results. Code that has to classify a
 * match passes one of the state lists to `isMatchStateIn`. The lists overlap, so belonging to one
 * group doesn't rule out another. `as const` and `readonly` only restrict types; nothing is frozen
 * at runtime.
 */
import {MatchState} from './types';

/**
 * `MatchState` is read at runtime here, so its import can't become an `import type`.
 */
const {CheckIn, Substitution, CaptainPick, Voting, Configuring, Ready, Ongoing} = MatchState;
const {ManualResult, Finished, Cancelled, Aborted, Paused, Scheduled} = MatchState;

/**
 * Kept outside `MATCH_CONSTANTS` because an object literal can't refer to its own properties while
 * it is being built, and `STARTED_STATES_COMPLETE` spreads this list after `CheckIn`. A state
 * added here therefore joins both groups. `ManualResult` is also in `STARTED_STATES`, and
 * `Aborted` also in `UNLISTED_STATES`.
 */
const LIVE_STATES: readonly MatchState[] = [
  ...[Substitution, CaptainPick, Voting, Configuring, Ready, Ongoing],
  ...[ManualResult, Paused, Aborted],
];

/**
 * Without a `translateTag`, the tag is derived from the value: `X_Y` gives `X-Y`. A string pattern
 * replaces only the first underscore, so `X_Y_Z` would give `X-Y_Z`. The paused state passes its
 * own tag, `ON-HOLD`, which is used unchanged. The type parameter `V` keeps the exact enum member
 * as the type of `value` instead of widening it to `MatchState`.
 */
const createStateEntry = <V extends MatchState>(
  value: V,
  messageKey: string,
  translateTag?: string,
) => ({
  translateTag: translateTag ?? value.replace('_', '-'),
  messageKey,
  value,
});

/**
 * Uses each key as the option's `value`, so the two can't drift apart: `{BLOCK: 'ON-HOLD'}`
 * becomes `{BLOCK: {value: 'BLOCK', label: 'ON-HOLD'}}`. The cast restores the key names, which
 * `Object.entries` and `Object.fromEntries` widen to `string`. The type of `value` is the union of
 * all keys in the call, not the single key of its entry.
 */
const createPolicyOptions = <K extends string>(labels: Record<K, string>) =>
  Object.fromEntries(
    Object.entries(labels).map(([value, label]) => [value, {value, label}]),
  ) as Record<K, {value: K; label: string}>;

/** The states, types and options that the match service defines. */
export const MATCH_CONSTANTS = {
  /** `messageKey` is the key of the message that names the state. */
  STATES: {
    SCHEDULED: createStateEntry(Scheduled, 'scheduled'),
    CHECK_IN: createStateEntry(CheckIn, 'checkIn'),
    CAPTAIN_PICK: createStateEntry(CaptainPick, 'captainPick'),
    SUBSTITUTION: createStateEntry(Substitution, 'substitution'),
    VOTING: createStateEntry(Voting, 'voting'),
    CONFIGURING: createStateEntry(Configuring, 'configuring'),
    READY: createStateEntry(Ready, 'ready'),
    ONGOING: createStateEntry(Ongoing, 'ongoing'),
    MANUAL_RESULT: createStateEntry(ManualResult, 'manualResult'),
    FINISHED: createStateEntry(Finished, 'finished'),
    CANCELLED: createStateEntry(Cancelled, 'cancelled'),
    ABORTED: createStateEntry(Aborted, 'aborted'),
    PAUSED: createStateEntry(Paused, 'onHold', 'ON-HOLD'),
  },
  /** `LIVE_STATES` includes aborted matches, because they can be resumed. */
  GROUP_STATES: {
    FUTURE_STATES: [Scheduled] as readonly MatchState[],
    STARTED_STATES_COMPLETE: [CheckIn, ...LIVE_STATES] as readonly MatchState[],
    LIVE_STATES,
    CONNECTABLE_STATES: [Ready, Ongoing] as readonly MatchState[],
    STARTED_STATES: [ManualResult] as readonly MatchState[],
    FINISHED_STATES: [Finished] as readonly MatchState[],
    UNLISTED_STATES: [Cancelled, Aborted] as readonly MatchState[],
    VOTED_ENTITIES_STATES: [
      ...[Configuring, Ready, Ongoing, ManualResult, Finished, Paused, Aborted],
    ] as readonly MatchState[],
  },
  STATUS: {SCHEDULED: 'SCHEDULED', LIVE: 'LIVE', FINISHED: 'FINISHED'},
  TIMERS: {
    WARMUP_INITIAL_ALERT: 60,
    WARMUP_SECONDARY_ALERT: 30,
    FINAL_ALERT: 5,
    QUICKMATCH_TIMER: 300,
    TOURNAMENT_TIMER: 600,
    BUFFER: 2,
    BUFFER_LARGE: 20,
  },
  ENTITY_TYPES: {
    hub: {
      value: 'hub',
      interpolateSref:
        "app.root.hub.detail({ hubId: '{{id}}', hubName: '{{name}}', conversion_point: 'match'})",
      goToTranslateTag: 'GO-TO-HUB',
      sidebarIcon: 'icon-hub_icon',
      label: 'HUB',
      matchroomTitle: 'HUB-____-MATCH',
      membershipService: true,
    },
    tournament: {
      value: 'tournament',
      interpolateSref:
        "app.root.tournaments.detail.overview({ gameId: '{{game}}', tournamentId: '{{id}}' })",
      goToTranslateTag: 'GO-TO-TOURNAMENT',
      sidebarIcon: 'icon-ic_navigation_competitions_48px',
      label: 'TOURNAMENT',
      matchroomTitle: 'TOURNAMENT-____-MATCH',
    },
    championship: {
      value: 'championship',
      interpolateSref:
        "app.root.championship.main({ championshipId: '{{id}}', championshipName: '{{name}}' })",
      goToTranslateTag: 'GO-TO-CHAMPIONSHIP',
      sidebarIcon: 'icon-ic_navigation_competitions_48px',
      label: 'CHAMPIONSHIP',
      matchroomTitle: 'CHAMPIONSHIP-____-MATCH',
      membershipService: 'ChampionshipMembershipService',
    },
    matchmaking: {
      value: 'matchmaking',
      interpolateSref:
        "app.root.matchmakingDashboard.main({ matchmakingId: '{{id}}', matchmakingName: '{{name}}' })",
      goToTranslateTag: 'GO-TO-LEAGUES',
      label: 'MATCHMAKING-LEAGUES-AND-LADDERS',
    },
  },
  ACTIONS: {SCHEDULE: {AGREE: 'AGREE', COUNTER_PROPOSE: 'COUNTER_PROPOSE'}},
  MANUAL_RESULT_STATE: {
    MANUAL_RESULT: {value: 'MANUAL_RESULT'},
    FETCH_RESULT: {value: 'FETCH_RESULT'},
  },
  MATCH_CUSTOM: {
    MATCH_CONFIGURATION_TYPE: {
      value: 'match_configuration_type',
      match_path: 'matchCustom.overview.match_configuration_type',
      VALUES: {automatic: {value: 'automatic'}, manual: {value: 'manual'}},
    },
    MATCH_FINISHED_TYPE: {
      value: 'match_finished_type',
      match_path: 'matchCustom.overview.match_finished_type',
      VALUES: {
        automatic: {value: 'automatic'},
        userActioned: {value: 'userActioned'},
        manual: {value: 'manual'},
      },
    },
  },
  MATCH_DATA: {
    AFK_ACTIONS: createPolicyOptions({NO_ACTION: 'ON-HOLD', CANCEL: 'CANCEL', AUTOWIN: 'AUTO-WIN'}),
    ON_PICK_FAILED: createPolicyOptions({
      PAUSE: 'ON-HOLD',
      CANCEL: 'CANCEL',
      RANDOM: 'RANDOM-PICK',
    }),
    MANUAL_RESULT_ON_TIMEOUT: createPolicyOptions({BLOCK: 'ON-HOLD', FINISH: 'FINISH'}),
  },
  GAME_TYPES: {twoFactions: {value: '2Factions'}, ffa: {value: 'ffa'}},
  VOTING_SYSTEMS: {democracy: {code: 'democracy'}, voting: {code: 'voting'}},
  SERVER_LOCATIONS: {
    csgo: 'matchCustom.tree.location.values.value',
    cs2: 'matchCustom.tree.location.values.value',
  },
} as const;

/**
 * This is the same object as `MATCH_CONSTANTS.GROUP_STATES`, not a copy. The casts inside it widen
 * the lists to `MatchState[]`; with `as const` alone, `includes` on a list would accept only the
 * states that it contains.
 */
export const {GROUP_STATES} = MATCH_CONSTANTS;

/** The states in which a match is being prepared after its check-in. */
export const STATES_BEFORE_READY: readonly MatchState[] = [
  ...[Substitution, CaptainPick, Voting, Configuring],
];

/**
 * A match without a state belongs to no group. The check for `undefined` also narrows the type for
 * `includes`. With `CONNECTABLE_STATES`, `Ready` gives true, while `Voting` and `undefined` give
 * false.
 */
export const isMatchStateIn = (group: readonly MatchState[], matchState?: MatchState): boolean =>
  matchState !== undefined && group.includes(matchState);
