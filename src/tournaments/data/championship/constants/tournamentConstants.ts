/** The tag of tournaments that can be shown on the web site, but not in the app. */
export const TEAM_LEAGUES_TAG = 'TEAM_LEAGUES_TOURNAMENT';

/**
 * The remaining arguments are collected into `editRolesPermissions`, so `owner` gets `['admin',
 * 'senior_admin']`, and a call without them would give an empty list rather than `undefined`. The
 * label comes before the value, the reverse of `createRole` in the permission constants. Both are
 * plain strings, so swapping them would still compile.
 */
const createAdminRole = (label: string, value: string, ...editRolesPermissions: string[]) => ({
  label,
  value,
  editRolesPermissions,
});

/**
 * Describes where a message finds its `nickname` value, as a path written in a string. If
 * `data.error_params` is `['kim', 'x']`, the path points to `kim`. Spreading this object copies
 * only the reference to `translateParams`, so the entries below share one array and it must not be
 * changed in place.
 */
const NICKNAME_PARAMS = {translateParams: [{key: 'nickname', path: 'data.error_params[0]'}]};

/**
 * `TOURNAMENT_CONSTANTS.ERROR` indexes these entries by `code`, so
 * `ERROR['tournament_not_private']` finds the last one. Codes must stay unique, because a later
 * duplicate would silently replace the earlier entry. The entries differ in shape: the two `KO-`
 * codes have a `label`, the others have a `translateTag`, and only `user_blacklisted` has a title
 * of its own. Code that displays an error has to allow for these differences and for a code that
 * isn't listed.
 */
const ERRORS = [
  {code: 'KO-USER-TAGS-NOT-MATCHED', label: 'ERROR-TOURNAMENTS-KO-USER-TAGS-NOT-MATCHED'},
  {code: 'KO-GAME-TAGS-NOT-MATCHED', label: 'ERROR-TOURNAMENTS-KO-GAME-TAGS-NOT-MATCHED'},
  {
    code: 'user_blacklisted',
    titleTranslateTag: 'BLACKLISTED-PLAYER',
    translateTag: 'ERROR-TOURNAMENTS-USER-____-BLACKLISTED',
    ...NICKNAME_PARAMS,
  },
  {code: 'user_already_invited', translateTag: 'ERROR-USER-ALREADY-INVITED', ...NICKNAME_PARAMS},
  {code: 'user_not_invited', translateTag: 'ERROR-USER-NOT-INVITED', ...NICKNAME_PARAMS},
  {code: 'tournament_not_private', translateTag: 'ERROR-TOURNAMENT-NOT-PRIVATE'},
];

/**
 * The settings of the platform's tournaments. The app uses the lists of stages to choose which
 * matches it shows first.
 */
export const TOURNAMENT_CONSTANTS = {
  STAGES: {
    JOIN: 'join',
    CHECK_IN: 'checkin',
    SEEDING: 'seeding',
    STARTING: 'starting',
    STARTED: 'started',
    FINISHED: 'finished',
    PAID: 'paid',
    CANCELLED: 'cancelled',
  },
  SEARCHABLE_STAGES: ['checkin', 'join', 'seeding', 'starting', 'started', 'finished', 'paid'],
  UPCOMING_STAGES: ['checkin', 'join'],
  ONGOING_STAGES: ['seeding', 'adjustment', 'starting', 'started'],
  UPCOMING_ONGOING_STAGES: ['checkin', 'join', 'seeding', 'starting', 'started', 'adjustment'],
  FINISHED_STAGES: ['cancelled', 'finished', 'paid'],
  FINISHED_OK_STAGES: ['finished', 'paid'],
  PLAYER_GROUPS: {
    JOINED: 'joined',
    JOINED_SOLO_USERS: 'joined_solo_users',
    CHECKED_IN: 'checkedin',
    STARTED: 'started',
    FINISHED: 'finished',
  },
  INVITE_TYPES: {
    INVITATION_ONLY: {label: 'INVITATION-ONLY', value: 'invitation_only'},
    PUBLIC: {label: 'PUBLIC', value: 'public'},
  },
  ADMIN_ROLES: {
    owner: createAdminRole('OWNER', 'owner', 'admin', 'senior_admin'),
    senior_admin: createAdminRole('SENIOR-ADMIN', 'senior_admin', 'admin', 'senior_admin'),
    admin: createAdminRole('ADMIN', 'admin', 'admin'),
  },
  MAX_SKILL: [10, 9, 8, 7, 6, 5, 4, 3, 2, 1],
  VOTE_EXPIRY_IN_SECONDS: [300, 600, 900],
  CHECK_IN_OFFSET_IN_SECONDS: [900, 1800, 3600, 5400, 7200],
  CLEAN_JOIN_OFFSET_IN_SECONDS: [900, 1800, 3600],
  SUBSTITUTION_TIME_IN_SECONDS: [120, 90, 60, 30],
  SUBSTITUTIONS_ALLOWED: [0, 1, 2, 3, 4, 5],
  SUBSTITUTES_ALLOWED: [0, 1, 2, 3, 4, 5],
  ROUND_STARTS_ASAP: [
    {label: 'ASAP', value: true},
    {label: 'DATE-AND-TIME', value: false},
  ],
  ROUNDS_LABEL: {
    ROUND_FINAL: {name: 'Final', label: 'ROUND-FINAL'},
    ROUND_SEMI_FINAL: {name: 'Semi-Final', label: 'ROUND-SEMI-FINAL'},
    ROUND_QUARTERFINAL: {name: 'Quarterfinals', label: 'ROUND-QUARTERFINAL'},
    ROUND_OF: {name: 'Round of ', label: 'ROUND-OF-____'},
  },
  BEST_OF: [1, 3, 5, 7],
  DEFAULT_GET_LIMIT: 20,
  AMAZON_S3_PREFIX: 'tournament_',
  AMAZON_S3_SCOREBOARD_SUFFIX: '_scoreboard.json',
  AMAZON_S3_RANKINGS_SUFFIX: '_rankings.json',
  EVENT_BRACKET_UPDATE_PREFIX: 'bracketUpdated_',
  BRACKET_TEAM_TYPES: {BYE: 'bye_player', EMPTY: 'empty'},
  PAYOUT_TYPES: {MONEY: 'money', ZELVAN_POINTS: 'points', CUSTOM: 'custom'},
  USER_SUB_TYPE: {PLAYING: 'playing', STANDIN: 'standin'},
  ERROR: Object.fromEntries(ERRORS.map(error => [error.code, error])),
  TEMPLATE_ORGANIZER_DEFAULT: 'user',
  RULES_GET_LIMIT: 20,
  EDITABLE_DATA: {
    STARTED_TIMESTAMP: 'started_timestamp',
    MATCH_TYPE: 'match_type',
    NUMBER_OF_PLAYERS: 'number_of_players',
    SUBSTITUTES_ALLOWED: 'substitutes_allowed',
    ROUND_SUBSTITUTION_TIME: 'round_substitution_time',
    ROUNDS: 'rounds',
    VOTING: 'voting',
  },
  ASAP: 0,
};
