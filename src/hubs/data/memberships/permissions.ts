/**
 * Names the owner role and the permissions that a hub member can hold, and groups the permissions
 * by administration section. The strings are compared with the roles and permissions of a stored
 * membership, so they have to match the service's spelling exactly. Access to a section is decided
 * by selectAccessToHubSection, which takes one of the lists below and checks its entries one by
 * one.
 */
export const HUB_OWNER = 'owner';

/**
 * Keys and values don't always correspond: EditLobby is 'manage_lobby' and DeleteLobby is
 * 'destroy_lobby'. Change a key freely together with its uses, but a changed value no longer
 * matches the permissions in a membership.
 */
export const HubPermissions = {
  CreateCompetitionsSupportTickets: 'create_competitions_support_tickets',
  EditCompetitionsName: 'edit_competitions_name',
  EditCompetitionsLeaderboards: 'edit_competitions_leaderboards',
  EditCompetitionsPrize: 'edit_competitions_prize',
  EditCompetitionsRoles: 'edit_competitions_roles',
  EditCompetitionsBannedList: 'edit_competitions_banned_list',
  EditCompetitionsAvatar: 'edit_competitions_avatar',
  EditCompetitionsCoverImage: 'edit_competitions_cover_image',
  EditCompetitionChatSettings: 'edit_competition_chat_settings',
  EditCompetitionsSlots: 'edit_competitions_slots',
  EditCompetitionDescription: 'edit_competitions_description',
  EditCompetitionsPublished: 'edit_competitions_published',
  EditCompetitionsJoinPermissions: 'edit_competitions_join_permissions',
  EditCompetitionsBackgroundImage: 'edit_competitions_background_image',
  EditCompetitionsApplications: 'edit_competitions_applications',
  EditCompetitionsArchived: 'edit_competitions_archived',
  EditCompetitionsMemberships: 'edit_competitions_memberships',
  EditCompetitionsSupportTickets: 'edit_competitions_support_tickets',
  EditCompetitionsInvites: 'edit_competitions_invites',
  EditCompetitionsSpecialInvites: 'edit_competitions_special_invites',
  EditCompetitionsSupportSettings: 'edit_competitions_support_settings',
  EditCompetitionsRules: 'edit_competitions_rules',
  ViewCompetitionsBannedList: 'view_competitions_banned_list',
  ViewCompetitionsSupportTickets: 'view_competitions_support_tickets',
  ViewCompetitionsInvites: 'view_competitions_invites',
  ViewMatchLogs: 'view_match_logs',
  ViewAdminNotes: 'view_admin_notes',
  EditAdminNotes: 'edit_admin_notes',
  CreateAdminNotes: 'create_admin_notes',
  InviteToCompetition: 'invite_to_competition',
  CreateLobby: 'create_lobby',
  EditLobby: 'manage_lobby',
  DeleteLobby: 'destroy_lobby',
  PinLobby: 'pin_lobby',
  ModerateLobby: 'moderate_lobby',
  EditLobbyRoles: 'edit_lobby_roles',
  EditMatch: 'edit_match',
  ChatInMatchroom: 'chat_in_matchroom',
} as const;
/**
 * The union of the string values, not of the keys, so 'pin_lobby' is assignable and 'PinLobby'
 * isn't.
 */
export type HubPermissions = (typeof HubPermissions)[keyof typeof HubPermissions];

// The permissions for each section of a hub's administration. Members can open a section if they
// have at least one of its permissions.

export const HubMainSettingsRequirements = [
  HubPermissions.EditCompetitionsPublished,
  HubPermissions.EditCompetitionsName,
  HubPermissions.EditCompetitionDescription,
  HubPermissions.EditCompetitionsJoinPermissions,
  HubPermissions.EditCompetitionsBackgroundImage,
  HubPermissions.EditCompetitionsApplications,
  HubPermissions.EditCompetitionsArchived,
] as const;

/**
 * Either kind of invite is enough: a member with only 'edit_competitions_special_invites' can open
 * the section.
 */
export const HubInvitesRequirements = [
  HubPermissions.EditCompetitionsInvites,
  HubPermissions.EditCompetitionsSpecialInvites,
] as const;

/**
 * Also lists the permissions for match logs, admin notes and matches, so a member who holds only
 * 'edit_match' can open this section without any ticket permission.
 */
export const HubSupportTicketsRequirements = [
  HubPermissions.ViewCompetitionsSupportTickets,
  HubPermissions.EditCompetitionsSupportTickets,
  HubPermissions.CreateCompetitionsSupportTickets,
  HubPermissions.EditCompetitionsSupportSettings,
  HubPermissions.ViewMatchLogs,
  HubPermissions.ViewAdminNotes,
  HubPermissions.EditAdminNotes,
  HubPermissions.CreateAdminNotes,
  HubPermissions.EditMatch,
] as const;

/**
 * The view permission alone opens the section, so controls that change the list need their own
 * check of EditCompetitionsBannedList.
 */
export const HubBansRequirements = [
  HubPermissions.ViewCompetitionsBannedList,
  HubPermissions.EditCompetitionsBannedList,
] as const;

/**
 * Access to the section doesn't prove that the member can edit leaderboards, because the prize
 * permission alone also opens it.
 */
export const HubLeaderboardRequirements = [
  HubPermissions.EditCompetitionsLeaderboards,
  HubPermissions.EditCompetitionsPrize,
] as const;
