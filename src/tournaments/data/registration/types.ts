/**
 * Defines the data of a registration: it holds its players, and each player holds roles, a status
 * and requirements. Selectors follow this chain to find out what a user still has to do. Each
 * constant object is also the source of the union type with the same name, so a value is added or
 * removed in one place.
 */
export const CompetitionType = {CHAMPIONSHIP: 'CHAMPIONSHIP'} as const;
export type CompetitionType = (typeof CompetitionType)[keyof typeof CompetitionType];

export const ParticipantType = {USER: 'USER', TEAM: 'TEAM'} as const;
export type ParticipantType = (typeof ParticipantType)[keyof typeof ParticipantType];

export const RegistrationStatus = {
  PENDING: 'PENDING',
  READY: 'READY',
  COMPLETE: 'COMPLETE',
  CANCELLED: 'CANCELLED',
} as const;
export type RegistrationStatus = (typeof RegistrationStatus)[keyof typeof RegistrationStatus];

/**
 * Unlike in `RegistrationStatus`, the values differ from their keys: `READY` is `PLAYER_READY`
 * here but `READY` there. The two statuses can't be compared with each other.
 */
export const PlayerRegistrationStatus = {PENDING: 'PLAYER_PENDING', READY: 'PLAYER_READY'} as const;
export type PlayerRegistrationStatus =
  (typeof PlayerRegistrationStatus)[keyof typeof PlayerRegistrationStatus];

export const PlayerRole = {
  ROSTER: 'ROSTER',
  SUBSTITUTE: 'SUBSTITUTE',
  COACH: 'COACH',
  LEADER: 'LEADER',
  COLEADER: 'COLEADER',
  OWNER: 'OWNER',
} as const;
export type PlayerRole = (typeof PlayerRole)[keyof typeof PlayerRole];

export const RequirementStatus = {MET: 'MET', UNMET: 'UNMET'} as const;
export type RequirementStatus = (typeof RequirementStatus)[keyof typeof RequirementStatus];

export const RequirementScope = {
  UNKNOWN_REQUIREMENT_SCOPE: 'UNKNOWN_REQUIREMENT_SCOPE',
  SCOPE_USER: 'SCOPE_USER',
  SCOPE_REGISTRATION: 'SCOPE_REGISTRATION',
} as const;
export type RequirementScope = (typeof RequirementScope)[keyof typeof RequirementScope];

export const RequirementTypes = {
  GAME: 'GAME',
  GAME_REGION: 'GAME_REGION',
  SCREENING: 'SCREENING',
  ROSTER_SIZE: 'ROSTER_SIZE',
  MEMBERSHIP: 'MEMBERSHIP',
  COUNTRIES_ALLOWED: 'COUNTRIES_ALLOWED',
  PARTICIPANT_MEMBER: 'PARTICIPANT_MEMBER',
  SKILL_LEVEL: 'SKILL_LEVEL',
  SUBSTITUTES_LIMIT: 'SUBSTITUTES_LIMIT',
  COACHES: 'COACHES',
  INCOMPATIBLE_ROLES: 'INCOMPATIBLE_ROLES',
  COUNTRIES_ALLOWED_EXCEPTIONS: 'COUNTRIES_ALLOWED_EXCEPTIONS',
} as const;
export type RequirementTypes = (typeof RequirementTypes)[keyof typeof RequirementTypes];

export interface Requirement {
  type: RequirementTypes;
  /**
   * A requirement without a status counts as pending, because the selector keeps everything that
   * isn't `MET`.
   */
  status?: RequirementStatus;
}

export interface RegisteredPlayer {
  id: string;
  roles?: PlayerRole[] | null;
  status?: PlayerRegistrationStatus;
  /**
   * The order matters, because it is kept when the met requirements are filtered out. With the
   * statuses `MET`, `UNMET`, `UNMET`, the second requirement is the next one to meet.
   */
  requirements?: Requirement[] | null;
}

/**
 * Says which requirements each player of a tournament entry meets. Only tournaments with the
 * registration mode "EASY_JOIN" have registrations.
 */
export interface Registration {
  id: string;
  status?: RegistrationStatus;
  /**
   * Its ID is compared with the championship ID to find a user's registration. It is also needed
   * to refetch the registration after an incomplete event, so without it no such request is made.
   */
  competition?: {id: string} | null;
  players?: RegisteredPlayer[] | null;
}

/**
 * An event must contain these fields to replace the stored record. One with `status` and `players`
 * but no `competition` is incomplete, even if nothing is stored yet.
 */
export const REGISTRATION_FIELDS = ['status', 'competition', 'players'] as const;

/** How players register for a championship. The app only uses the ID. */
export interface RegistrationProcess {
  id: string;
}
