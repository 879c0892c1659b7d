export const LobbyStatus = {
  Waiting: 'STATUS_WAITING',
  Queued: 'STATUS_QUEUED',
  Playing: 'STATUS_PLAYING',
  Ready: 'STATUS_READY',
  Unknown: 'STATUS_UNKNOWN',
} as const;

/** The status names of API version 1. */
export const LobbyStatusObsolete = {
  Waiting: 'waiting',
  Queued: 'queued',
  Playing: 'playing',
  Ready: 'ready',
} as const;

export const LobbyUnpublishedReason = {
  reasonOwnerInactive: 'REASON_OWNER_INACTIVE',
  reasonConfig: 'REASON_CONFIG',
  reasonPlaying: 'REASON_PLAYING',
  reasonManual: 'REASON_MANUAL',
  reasonUnknown: 'REASON_UNKNOWN',
} as const;

export interface LobbyPlayer {
  id: string;
  nickname?: string;
  avatar?: string;
}

export interface InvitedPlayer extends LobbyPlayer {
  expire_date?: string;
}

/** A group of players who want to play together, led by the owner. */
export interface LobbyRecord {
  id: string;
  name?: string;
  avatar?: string;
  max_size?: number;
  current_size?: number;
  current_players?: LobbyPlayer[] | null;
  pending_players?: InvitedPlayer[] | null;
  owner?: LobbyPlayer | null;
  [field: string]: unknown;
}

/** A user who can be invited to a party. */
export interface PartyUser {
  id: string;
  guid: string;
  [field: string]: unknown;
}

export interface PartyUsers {
  ready_to_party: PartyUser[];
  not_ready_to_party: PartyUser[];
}
