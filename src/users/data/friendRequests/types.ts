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
export type FriendRequestResponse = Omit<FriendRequest, 'user'> & {user?: Requester | null};

/** The users whose requests a call has sent or answered. */
export interface HandledUsers {
  users: string[];
}

export interface FriendRequestReceivedEvent {
  created_at: string;
  requesting_user: Requester;
  /** How many requests wait now. */
  count?: number;
}

export interface FriendRequestsUpdateEvent {
  accepted_users?: Requester[] | null;
  rejected_users?: Requester[] | null;
  requested_users?: Requester[] | null;
  count?: number;
}

export interface FriendRequestAcceptedEvent {
  /** Who was asked, and has accepted. */
  requested_user: Requester;
  receiving_user: Requester;
}
