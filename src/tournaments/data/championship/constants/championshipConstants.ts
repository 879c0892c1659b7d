import {ERROR} from './errors';
import {FIELDS, GAME_MODE} from './fields';
import {ACCESS_PERMISSIONS, PERMISSIONS, ROLES} from './permissions';
import {
  CHAMPIONSHIPS,
  GROUP_STATUS,
  LIFECYCLE_COMMANDS,
  MATCHES,
  STATUS,
  SUBSCRIPTION_STATUS,
  SUBSCRIPTIONS,
} from './statuses';

const COLUMNS = {played: true, won: true, lost: true, difference: false, points: true};

/**
 * The championship settings that the app shares with the platform's web site. Upper-case tags are
 * message keys of the web site. If you only need one of the tables below, import it from its own
 * file, so that the other tables aren't loaded.
 */
export const CHAMPIONSHIP_CONSTANTS = {
  ENTITY_TYPE: 'championship',
  CONTAINER: {maxWidth: 1280},
  AVATAR: {width: 200, height: 200, imagePickerModalSize: 'sm'},
  COVER_IMAGE: {
    width: 1920,
    height: 682,
    imagePickerModalSize: 'xl',
    visibilityThreshold: {width: 992, height: 750},
  },
  RANKING_TYPE: {SOLO: 'solo', TEAM: 'team'},
  FIELDS,
  LEADERBOARD: {
    types: {general: {code: 'championship_general'}},
    typesLookup: {championship_general: 'general'},
    COLUMNS: {default: COLUMNS, roundRobin: COLUMNS, swiss: {...COLUMNS, difference: true}},
  },
  ERROR,
  SUBSCRIPTIONS,
  SUBSCRIPTION_STATUS,
  STATUS,
  GAME_MODE,
  LIFECYCLE_COMMANDS,
  GROUP_STATUS,
  MEMBERSHIP_CHAMPIONSHIP_STATUS: {
    inProgress: {value: 'inProgress'},
    finished: {value: 'finished'},
  },
  CHAMPIONSHIPS,
  MATCHES,
  ROLES,
  RULES: {name: {max: 100}, title: {max: 100}, body: {max: 100_000}},
  PERMISSIONS,
  ACCESS_PERMISSIONS,
  SHOW_TEAM_LEAGUE_TOURNAMENTS_FOR_CHAMPIONSHIP_ROLES: [
    'owner',
    'senior_admin',
    'admin',
    'moderator',
  ],
  SHOW_TEAM_LEAGUE_TOURNAMENTS_FOR_USER_ROLES: ['championships'],
} as const;
