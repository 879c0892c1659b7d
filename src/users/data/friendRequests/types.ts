export interface Requester {
  id: string;
  nickname?: string;
  avatar?: string;
}

/** A friend request. The sender's ID identifies the request, because requests have no IDs. */
export interface FriendRequest {
  createdAt: string;
  user: Requester;
}

/** The network format of a friend request. `user` is missing if the account was deleted. */
export type FriendRequestResponse = Omit<FriendRequest, 'user'> & {user?: Requester | null};

/** The users to whom requests were sent, or whose requests were answered. */
export interface HandledUsers {
  users: string[];
}

export interface FriendRequestReceivedEvent {
  created_at: string;
  requesting_user: Requester;
  /** The number of unanswered requests, including this one. */
  count?: number;
}

export interface FriendRequestsUpdateEvent {
  accepted_users?: Requester[] | null;
  rejected_users?: Requester[] | null;
  requested_users?: Requester[] | null;
  count?: number;
}

export interface FriendRequestAcceptedEvent {
  /** The user who received the friend request and accepted it. */
  requested_user: Requester;
  receiving_user: Requester;
}
