/** What stands behind the code of an invitation link. */
export interface InviteRecord {
  id: string;
  code: string;
  entity?: {id: string; type: 'championship' | 'hub'; name?: string} | null;
  inviter?: {id?: string; nickname?: string} | null;
  /** An ISO text; without it the link holds for ever. */
  expiredAt?: string | null;
}

export interface NewInvite {
  entity_type: 'championship' | 'hub';
  entity_id: string;
  type: string;
  overwrite?: boolean;
  max_uses?: number;
  /** Seconds. */
  max_age?: number;
}

export interface AcceptedInvite {
  invitation?: InviteRecord | null;
  invitationServiceResponse?: unknown;
}
