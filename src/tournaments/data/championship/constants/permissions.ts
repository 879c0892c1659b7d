/**
 * Builds the lookup tables that decide which roles exist in a tournament and which permissions
 * open which area of its settings. A permission starts as a server key, and `PERMISSIONS` turns it
 * into the app's name. `ACCESS_PERMISSIONS` runs its own keys through the same table while the
 * module loads, so its lists hold app names and can be compared directly with a user's translated
 * permissions. That is also why `PERMISSIONS` has to be declared first. The roles are a separate
 * table: nothing here ties a role to the permissions that it grants.
 */
const createRole = (value: string, translateTag: string, intlTag: string) => ({
  value,
  translateTag,
  intlTag,
});

/**
 * Each role's key repeats its `value`, so a role received as a string such as `senior_admin` can
 * be looked up directly. The compiler doesn't check that the two agree, because `createRole`
 * accepts any string. The two label keys follow different spellings: `senior_admin` has
 * `SENIOR-ADMIN` as its `translateTag` and `seniorAdmin` as its `intlTag`. Only `player` carries
 * `isLocked`. The other roles lack the property altogether, so code that handles roles in general
 * must treat a missing value as not locked.
 */
export const ROLES = {
  PREDEFINED: {
    owner: createRole('owner', 'OWNER', 'owner'),
    senior_admin: createRole('senior_admin', 'SENIOR-ADMIN', 'seniorAdmin'),
    admin: createRole('admin', 'ADMIN', 'admin'),
    moderator: createRole('moderator', 'MODERATOR', 'moderator'),
    member: createRole('member', 'MEMBER', 'member'),
    player: {...createRole('player', 'PLAYER', 'player'), isLocked: true},
  },
};

/** Maps the server's key of each permission to the name that the app uses. */
export const PERMISSIONS = {
  fullAccess: 'fullAccess',
  delete_competitions: 'isAbleToDeleteCompetitions',
  chat_in_matchroom: 'isAbleToChatInMatchroom',
  kick_players: 'isAbleToKickPlayers',
  edit_match: 'isAbleToEditMatch',
  edit_competitions_settings: 'isAbleToEditCompetitionsSettings',
  edit_competitions_match_configuration: 'isAbleToEditCompetitionsMatchConfiguration',
  edit_competitions_prize: 'isAbleToEditCompetitionsPrize',
  edit_competitions_rules: 'isAbleToEditCompetitionsRules',
  edit_competitions_banned_list: 'isAbleToEditCompetitionsBannedList',
  edit_competitions_special_memberships: 'isAbleToEditCompetitionsSpecialMemberships',
  edit_competitions_subscriptions: 'isAbleToEditCompetitionsSubscriptions',
  edit_competitions_subscriptions_approval: 'isAbleToApproveSubscriptions',
  eliminate_competitions_subscriptions: 'isAbleToEliminateCompetitionsSubscriptions',
  invite_to_competition: 'isAbleToInviteToCompetition',
  view_competitions_support_tickets: 'isAbleToViewCompetitionsSupportTickets',
  edit_competitions_support_tickets: 'isAbleToEditCompetitionsSupportTickets',
  create_competitions_support_tickets: 'isAbleToCreateCompetitionsSupportTickets',
  edit_competitions_support_settings: 'isAbleToEditCompetitionsSupportSettings',
  view_admin_notes: 'isAbleToViewAdminNotes',
  edit_admin_notes: 'isAbleToEditAdminNotes',
  create_admin_notes: 'isAbleToCreateAdminNotes',
  view_match_logs: 'isAbleToViewMatchLogs',
  edit_competitions_admin_tool_enabled: 'isAbleToEditCompetitionsAdminToolEnabled',
  edit_competitions_anticheat_required: 'isAbleToEditAnticheatRequired',
  edit_competitions_rankings: 'isAbleToEditCompetitionsRankings',
  edit_competitions_featuring_image: 'isAbleToEditCompetitionsFeaturingImage',
  edit_competitions_description: 'isAbleToEditCompetitionsDescription',
  edit_competitions_cover_image: 'isAbleToEditCompetitionsCoverImage',
  edit_competitions_published: 'isAbleToEditCompetitionsPublished',
  edit_competitions_featuring_countries: 'isAbleToEditCompetitionsFeaturingCountries',
  edit_competitions_join_permissions: 'isAbleToEditCompetitionsJoinPermissions',
  edit_competitions_featured: 'isAbleToEditCompetitionsFeatured',
  edit_competitions_name: 'isAbleToEditCompetitionsName',
  edit_competitions_elo_settings: 'isAbleToEditCompetitionsEloSettings',
  edit_competitions_memberships: 'isAbleToEditCompetitionsMemberships',
  edit_competitions_seeding_algorithm: 'isAbleToEditCompetitionsSeedingAlgorithm',
  edit_competitions_slots: 'isAbleToEditCompetitionsSlots',
  view_competitions_invites: 'isAbleToViewCompetitionsInvites',
  edit_competitions_invites: 'isAbleToEditCompetitionsInvites',
  view_competitions_banned_list: 'isAbleToViewCompetitionsBannedList',
  edit_competitions_background_image: 'isAbleToEditCompetitionsBackgroundImage',
  edit_competitions_roles: 'isAbleToEditCompetitionsRoles',
  edit_competitions_owner_role: 'isAbleToEditCompetitionsOwnerRole',
  edit_competitions_avatar: 'isAbleToEditCompetitionsAvatar',
  edit_competitions_afk_loss: 'isAbleToEditCompetitionsAfkLoss',
  edit_competitions_schedule: 'isAbleToEditCompetitionsSchedule',
  edit_competitions_queue_settings: 'isAbleToEditCompetitionsQueueSettings',
  edit_competition_chat_settings: 'isAbleToEditChatSettings',
  run_competitions_command_cancelCompetition: 'isAbleToRunCommandCancel',
} as const;

/**
 * Accepts only keys of `PERMISSIONS`, so a misspelled server key fails to compile instead of
 * leaving `undefined` in a list. For example, `edit_competitions_schedule` becomes
 * `isAbleToEditCompetitionsSchedule`. The names can't be derived by a rule, which is why the table
 * is needed: `run_competitions_command_cancelCompetition` becomes `isAbleToRunCommandCancel`. The
 * order of the arguments is kept and nothing is added, so `fullAccess` opens an area only if that
 * area's list names it.
 */
const getPermissionNames = (...keys: (keyof typeof PERMISSIONS)[]) =>
  keys.map(key => PERMISSIONS[key]);

/**
 * For each area of a tournament's settings, the permissions that give access to the area. Users
 * need only one of them.
 */
export const ACCESS_PERMISSIONS = {
  SUPPORT_TICKETS_REQUIREMENTS: getPermissionNames(
    'fullAccess',
    'edit_match',
    'view_competitions_support_tickets',
    'edit_competitions_support_tickets',
    'create_competitions_support_tickets',
    'edit_competitions_support_settings',
    'view_admin_notes',
    'edit_admin_notes',
    'create_admin_notes',
    'view_match_logs',
    'edit_competitions_admin_tool_enabled',
  ),
  INVITES_REQUIREMENTS: getPermissionNames(
    'fullAccess',
    'view_competitions_invites',
    'edit_competitions_invites',
  ),
  BANS_REQUIREMENTS: getPermissionNames(
    'fullAccess',
    'view_competitions_banned_list',
    'edit_competitions_banned_list',
  ),
  MAIN_SETTINGS_REQUIREMENTS: getPermissionNames(
    'fullAccess',
    'edit_competitions_name',
    'edit_competitions_description',
    'edit_competitions_published',
    'edit_competitions_slots',
    'edit_competitions_join_permissions',
    'run_competitions_command_cancelCompetition',
  ),
  PRIZES_REQUIREMENTS: getPermissionNames('edit_competitions_prize'),
  RULES_REQUIREMENTS: getPermissionNames('edit_competitions_rules'),
  STRUCTURE_SETTINGS_REQUIREMENTS: getPermissionNames('fullAccess', 'edit_competitions_schedule'),
  MATCH_SETTINGS_REQUIREMENTS: getPermissionNames(
    'fullAccess',
    'edit_competitions_match_configuration',
  ),
  MEMBERS_REQUIREMENTS: getPermissionNames('fullAccess', 'edit_competitions_memberships'),
  JOIN_SCREENING: getPermissionNames('fullAccess'),
};
