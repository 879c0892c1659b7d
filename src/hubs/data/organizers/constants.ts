/*
 * Collects the fixed values that the organizer pages share: limits, form types, roles, error texts
 * and permission tables. The tables are built by createPermissions while the module loads, but the
 * two links are getters that ask the settings on each access. The lists of page permissions hold
 * scope values such as 'isAbleToEditOrganizerGames', not permission names, so renaming a scope in
 * a table means changing these lists too. The pattern for names also matches an empty string, so
 * the minimum length of 3 has to be checked separately.
 */
import {UserRole} from '#/auth/session/types';
import {getSetting} from '#/core/config/settings';
import {OrganizerType} from './types';

/**
 * One row of a permission table. The same permission name can occur in both tables with different
 * contents, so a row is only meaningful together with the table it comes from. For example,
 * view_organizer_admins has the scope 'isAbleToViewOrganizerAdmins' in ORGANIZER_PERMISSIONS and
 * 'isAbleToViewCompetitions' in TOURNAMENTS_PERMISSIONS.
 */
interface Permission {
  /**
   * Repeats the key of the row, so that a row passed around on its own still tells which
   * permission it describes.
   */
  value: string;
  /**
   * Has to be written out for each permission, because it can't be derived from the name:
   * edit_organizer_rules has the scope 'isAbleToCreateCompetitionsRules', and
   * edit_competitions_anticheat_required has 'isAbleToEditAnticheatRequired'.
   */
  scope_value: string;
  /** Some permissions also require that the organizer's tier has this flag. */
  organizer_tier_enabled?: string;
}

/**
 * Creates an object that describes each permission. `scopes` contains the `scope_value` of each
 * permission, and `tierFlags` contains the `organizer_tier_enabled` of some permissions.
 */
function createPermissions<K extends string>(
  scopes: Record<K, string>,
  tierFlags: Partial<Record<NoInfer<K>, string>> = {},
) {
  // Object.keys returns plain strings, so the cast restores the permission names. The spread adds
  // organizer_tier_enabled only if there is a flag, since spreading undefined adds nothing. So
  // edit_competitions_prize becomes {value: 'edit_competitions_prize', scope_value:
  // 'isAbleToEditCompetitionsPrize', organizer_tier_enabled: 'prizeMoneySettingsEnabled'}, while
  // kick_players has no such key at all. Code can therefore test for the key itself to learn
  // whether the tier matters.
  const entries = (Object.keys(scopes) as K[]).map(permission => [
    permission,
    {
      value: permission,
      scope_value: scopes[permission],
      ...(tierFlags[permission] && {organizer_tier_enabled: tierFlags[permission]}),
    },
  ]);
  // Object.fromEntries loses the exact keys, and the cast brings them back. It holds because there
  // is one entry for each key of scopes. K is inferred from scopes alone, as NoInfer keeps
  // tierFlags out of it, so a flag for a permission that isn't in scopes is a type error instead
  // of a silently ignored entry.
  return Object.fromEntries(entries) as Record<K, Permission>;
}

/**
 * Errors created here differ only in their code and share one translation key. In ERROR, each is
 * stored under its own code, so keep the key and the argument equal, or a lookup by code returns
 * an error with another code. As a const, this function has to be defined above
 * ORGANIZER_CONSTANTS, which calls it while the module loads.
 */
const createNotAllowedError = (code: string) => ({
  code,
  translateTag: 'ERROR-ORGANIZER-NOT-ALLOWED-CREATE',
});

/**
 * The platform's settings and limits for organizers. Values in capitals, such as "OWNER", are
 * translation keys of the platform's website.
 */
export const ORGANIZER_CONSTANTS = {
  FEATURE_FLAGS_ENABLED: true,
  ZELVAN_DEFAULT_ID: 'zelvan',
  ENTITY_TYPE: 'organizer',
  BASE_PATH_URL: '/en/organizer/',
  ACTION_QUERY_PARAM: {GIFT: 'gift', SUBSCRIBE: 'subscribe'},
  // A getter reads the setting at the time of use, so it doesn't matter whether the settings are
  // available when this module is first imported. Copying the object with a spread would call the
  // getter once and freeze the result in the copy.
  get FAQ() {
    return getSetting('__ORGANIZER_FAQ_URL__');
  },
  DISABLE_FOLLOWER_COUNT: true,
  FULL_ACCESS_ROLE: UserRole.Organizers,
  ATTRIBUTES: {
    name: {
      min: 3,
      max: 50,
      // Each repetition of the group matches exactly one letter or digit. If a repetition could
      // match several, checking an invalid name would take exponential time.
      pattern: '^([a-zA-Z0-9][_:&\' " \\- \\( \\) \\[ \\] \\| \\/]{0,3})*$',
    },
  },
  APPLICATION_FORM: {
    NAME: {MAX_CHAR: 256},
    COUNTRY: {MAX_CHAR: 256},
    MOTIVATION: {MIN_CHAR: 20, MAX_CHAR: 400},
    SOCIAL: {MAX_CHAR: 256},
    SKYPE: {MAX_CHAR: 256},
  },
  PRIZE_IMAGE: {width: 200, height: 60, imagePickerModalSize: 'md'},
  LANDING_PAGE: {TEAMS_PER_TOURNAMENT: 1024},
  TOURNAMENT_CREATION: {
    // Also read on each access, for the same reason as FAQ. Destructuring ARTICLE at the top level
    // of a module would read the setting during the import and lose this effect.
    get ARTICLE() {
      return getSetting('__FEEDBACK_FORUM_URL__');
    },
    LABEL: 'GIVE-FEEDBACK-ON-ORGANIZING',
  },
  TYPES: {
    user: {
      label: 'USER',
      applicationFormLabel: 'ZELVAN-COMMUNITY-MEMBER',
      value: OrganizerType.User,
    },
    organization: {
      label: 'ORGANIZATION',
      applicationFormLabel: 'ORGANIZATION',
      value: OrganizerType.Organization,
    },
  },
  ORGANIZER_PERMISSIONS: createPermissions({
    create_competitions: 'isAbleToCreateCompetitions',
    edit_organizer_name: 'isAbleToEditOrganizerName',
    edit_organizer_privacy: 'isAbleToEditOrganizerPrivacy',
    edit_organizer_sponsors: 'isAbleToEditOrganizerSponsors',
    edit_organizer_social_links: 'isAbleToEditOrganizerSocialLinks',
    edit_organizer_games: 'isAbleToEditOrganizerGames',
    edit_organizer_avatar: 'isAbleToEditOrganizerAvatar',
    edit_organizer_cover: 'isAbleToEditOrganizerCover',
    edit_organizer_description: 'isAbleToEditOrganizerDescription',
    edit_organizer_rules: 'isAbleToCreateCompetitionsRules',
    edit_organizer_countries: 'isAbleToEditOrganizerCountries',
    edit_organizer_regions: 'isAbleToEditOrganizerRegions',
    edit_organizer_admin_list_privacy: 'isAbleToEditOrganizerAdminListPrivacy',
    view_organizer_points: 'isAbleToViewOrganizerPoints',
    view_organizer_admins: 'isAbleToViewOrganizerAdmins',
    view_organizer_page_unpublished: 'isAbleToViewOrganizerPageUnpublished',
    view_unpublished_competitions: 'isAbleToViewUnpublishedCompetitions',
  }),
  ORGANIZER_SETTINGS_PAGE_PERMISSIONS: [
    'isAbleToEditOrganizerPrivacy',
    'isAbleToEditOrganizerSocialLinks',
    'isAbleToEditOrganizerGames',
    'isAbleToEditOrganizerDescription',
    'isAbleToEditOrganizerCountries',
    'isAbleToEditOrganizerRegions',
    'isAbleToEditOrganizerAdminListPrivacy',
    'isAbleToViewOrganizerPoints',
    'isAbleToViewOrganizerAdmins',
  ],
  ORGANIZER_SETTINGS_OVERVIEW_SECTION_PERMISSIONS: [],
  TOURNAMENTS_PERMISSIONS: createPermissions(
    {
      view_organizer_admins: 'isAbleToViewCompetitions',
      create_competitions: 'isAbleToCreateCompetitions',
      delete_competitions: 'isAbleToDeleteCompetitions',
      kick_players: 'isAbleToKickPlayers',
      edit_match: 'isAbleToEditMatch',
      edit_organizer: 'isAbleToEditOrganizer',
      edit_organizer_rules: 'isAbleToCreateCompetitionsRules',
      edit_competitions_settings: 'isAbleToEditCompetitionsSettings',
      edit_competitions_prize: 'isAbleToEditCompetitionsPrize',
      edit_competitions_custom_prize: 'isAbleToEditCompetitionsCustomPrize',
      edit_competitions_zvpoints_prize: 'isAbleToEditCompetitionsZVPointsPrize',
      edit_competitions_rules: 'isAbleToEditCompetitionsRules',
      edit_competitions_banned_list: 'isAbleToEditCompetitionsBannedList',
      donationsEnabled: 'donationsEnabled',
      view_competitions_banned_list: 'isAbleToViewCompetitionsBannedList',
      edit_competitions_admins: 'isAbleToEditCompetitionsAdmins',
      edit_competitions_join_permissions: 'isAbleToEditCompetitionJoinPermission',
      view_invited_to_competition: 'isAbleToViewInvitedToCompetition',
      invite_to_competition: 'isAbleToInviteToCompetition',
      edit_competitions_support_tickets: 'isAbleToEditCompetitionsSupportTickets',
      view_competitions_support_tickets: 'isAbleToViewCompetitionsSupportTickets',
      create_competitions_support_tickets: 'isAbleToCreateCompetitionsSupportTickets',
      edit_competitions_support_settings: 'isAbleToEditCompetitionsSupportSettings',
      view_match_logs: 'isAbleToViewMatchLogs',
      view_admin_notes: 'isAbleToViewAdminNotes',
      create_admin_notes: 'isAbleToCreateAdminNotes',
      edit_admin_notes: 'isAbleToEditAdminNotes',
      edit_competitions_admin_tool_enabled: 'isAbleToEditCompetitionsAdminToolEnabled',
      edit_competitions_afk_loss: 'isAbleToEditCompetitionsAfkLoss',
      edit_competitions_anticheat_required: 'isAbleToEditAnticheatRequired',
    },
    {
      edit_competitions_prize: 'prizeMoneySettingsEnabled',
      edit_competitions_custom_prize: 'customPrizesEnabled',
      edit_competitions_zvpoints_prize: 'zelvanPointsPrizesEnabled',
      edit_competitions_rules: 'rulesSettingsEnabled',
      donationsEnabled: 'donationsEnabled',
      edit_competitions_admins: 'competitionAdminSettingsEnabled',
      edit_competitions_admin_tool_enabled: 'adminToolSettingsEnabled',
      edit_competitions_afk_loss: 'afkLossSettingsEnabled',
    },
  ),
  APPLICATION: {MAX_SOCIAL_LINKS: 5},
  MAX_SPONSORS: 4,
  TOURNAMENT_SETTINGS_PERMISSION: [
    'isAbleToEditCompetitionsSettings',
    'isAbleToEditCompetitionsPrize',
    'isAbleToEditCompetitionsRules',
    'isAbleToEditCompetitionsAdmins',
  ],
  TOURNAMENT_ADMIN_TOOL_PERMISSION: ['isAbleToViewCompetitionsSupportTickets'],
  ERROR: {
    organizer_forbidden_0: createNotAllowedError('organizer_forbidden_0'),
    organizer_bad_request_0: createNotAllowedError('organizer_bad_request_0'),
  },
  ERROR_CODE: {
    '// DEPRECATED': 'Add errors in ERROR above',
    FOLLOW: {organizer_0: {message: 'YOU-REACH-THE-LIMIT-OF-FOLLOWINGS', value: 'organizer_0'}},
    RULES: {
      core_max_rules_exceeded_for_organizer: {
        message: 'REACHED-MAX-RULES-ALLOWED',
        value: 'core_max_rules_exceeded_for_organizer',
      },
    },
  },
  FORM_TYPES: {
    SOCIAL: 'social',
    DESCRIPTION: 'description',
    SOCIAL_WEBSITE: 'website',
    SOCIAL_FACEBOOK: 'facebook',
    SOCIAL_TWITTER: 'twitter',
    SOCIAL_YOUTUBE: 'youtube',
    SOCIAL_TWITCH: 'twitch',
    GAMES_SUPPORTED: 'games',
    ADMINS_ROLES: 'admins',
    PUBLISHED: 'published',
    SPONSORS: 'sponsors',
    FEATURED_COMPETITIONS: 'feature_competitions',
    TWITTER_EMBEDDED_TIMELINE: 'twitter_username',
    ABOUT: 'about',
    COUNTRIES: 'countries',
    GEO_REGIONS: 'geoRegions',
    ADMIN_LIST_PUBLIC: 'adminListPublic',
  },
  PAGE: {MAX_FLAGS: 3},
  ADMIN_ROLES: {
    zelvan_admin: {
      label: 'OWNER',
      value: 'zelvan_admin',
      editRolesPermissions: ['editor', 'admin', 'senior_admin'],
    },
    owner: {
      label: 'OWNER',
      value: 'owner',
      editRolesPermissions: ['editor', 'admin', 'senior_admin'],
    },
    senior_admin: {
      label: 'SENIOR-ADMIN',
      value: 'senior_admin',
      editRolesPermissions: ['editor', 'admin', 'senior_admin'],
    },
    admin: {label: 'ADMIN', value: 'admin', editRolesPermissions: ['editor', 'admin']},
    editor: {label: 'EDITOR', value: 'editor', editRolesPermissions: ['editor']},
  },
  CARDS: {BUBBLE: {LIGHT: 'light', DARK: 'dark'}},
  DEFAULT: {name: '', tierLevel: 80, published: false},
  OVERVIEW: {ABOUT: {DESCRIPTION_MAX_LENGTH: 400}},
} as const;
