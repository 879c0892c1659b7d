export interface Requester {
  id: string;
  nickname?: string;
  avatar?: string;
}

/** A request has no id of its own: it goes by that of its sender. */
export interface FriendRequest {
  createdAt: string;
  user: Requester;
}

/** As sent: a deleted account leaves its request behind. */
export type SentRequest = Omit<FriendRequest, 'user'> & {user?: Requester | null};

/** The users whose requests a call has sent or answered. */
export interface Handled {
  users: string[];
}

export interface RequestReceived {
  created_at: string;
  requesting_user: Requester;
  /** How many requests wait now. */
  count?: number;
}

export interface RequestsUpdate {
  accepted_users?: Requester[] | null;
  rejected_users?: Requester[] | null;
  requested_users?: Requester[] | null;
  count?: number;
}

export interface RequestAccepted {
  /** Who was asked, and has accepted. */
  requested_user: Requester;
  receiving_user: Requester;
}
