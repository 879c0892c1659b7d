/** An invitation link to a tournament or hub. */
export interface InviteRecord {
  id: string;
  code: string;
  entity?: {id: string; type: 'championship' | 'hub'; name?: string} | null;
  inviter?: {id?: string; nickname?: string} | null;
  /** An ISO date. If it is missing, the link never expires. */
  expiredAt?: string | null;
}

export interface NewInvite {
  entity_type: 'championship' | 'hub';
  entity_id: string;
  type: string;
  overwrite?: boolean;
  max_uses?: number;
  /** The number of seconds until the link expires. */
  max_age?: number;
}

export interface AcceptedInvite {
  invitation?: InviteRecord | null;
  invitationServiceResponse?: unknown;
}
