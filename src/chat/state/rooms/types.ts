import type {ChannelType} from '../addressing/channelTypes';
import type {WithChannelId, WithUserId} from '../ids';
import type {VCards} from '../vCards/types';

export interface Role {
  /** Its key in the room's table of roles: "member", "p-" and a product's id, or the server's own. */
  id: string;
  type?: string;
  /** The lower, the higher the role. */
  ranking?: number;
  permissions?: string[];
  name?: string;
  mentionable?: boolean;
  visibleOnChat?: boolean;
  color?: string;
}

export interface Member extends WithChannelId, WithUserId {
  /** Role record ids, at least one. */
  roles: string[];
}

/** A section of the member list: the online holders of a role, the others online, or the offline. */
export interface ChannelGroup {
  title: string;
  /** Member record ids. */
  members: string[];
  /** "online", "offline" or a role's id. */
  group: string;
  /** The role's record id. */
  role?: string;
  /** Nobody has been in it since the room was loaded: it has no heading yet. */
  isUnused?: boolean;
}

export interface RoomMeta {
  /** Group record ids in the order in which they are shown. A group may be empty. */
  channelGroups: string[];
}

export interface GroupChatInfo {
  name?: string;
  organizerId?: string;
}

export interface Mute {
  expire?: string | number;
  by?: string | false;
}

export interface ProductSubscription {
  /** The kind of product, and the id of whoever offers it. */
  t?: string;
  i?: string;
  /** Its name, the ranking of its role, its id. */
  n?: string;
  r: number;
  p?: string;
}

export interface RoomSettings {
  organizer_id?: string;
  roles?: Record<string, Role> | null;
}

/** A room as the chat's REST service tells it. */
export interface MetaResponse {
  /** The name, the pinned messages, and who is muted until when and by whom. */
  info?: {
    n?: string;
    p?: string[] | null;
    m?: Record<string, {e?: string | number; b?: string}> | null;
  } | null;
  room_meta?: RoomSettings | null;
  users_meta?: Record<
    string,
    {
      s?: Record<
        string,
        {t?: string; i?: string; product_name?: string; product_id?: string}
      > | null;
    } | null
  > | null;
  members?:
    | {
        u?: string | null;
        /** Online. */
        o?: boolean | number;
        m?: {roles?: string[] | null} | null;
        v?: {a?: string; n?: string; d?: string; h?: string} | null;
      }[]
    | null;
}

export interface ParsedMeta extends WithChannelId {
  result: string;
  entities: {
    groupChatInfos: Record<string, GroupChatInfo>;
    channelMetadata: Record<string, RoomSettings>;
    vCards: VCards;
    members: Record<string, Member>;
    groupChatPresences: Record<string, boolean>;
    mutedUsers: Record<string, Mute>;
    userSubscriptions: Record<string, string[]>;
    productSubscriptions: Record<string, ProductSubscription>;
    roles: Record<string, Role>;
    channelRoleIds: Record<string, string[]>;
    channelProductIds: Record<string, string[]>;
    channelPinIds: Record<string, string[]>;
    channelMemberIds: Record<string, string[]>;
    channelUserIds: Record<string, string[]>;
    channelGroups: Record<string, ChannelGroup>;
    meta: Record<string, RoomMeta>;
  };
}

/** The record ids of a room that the user has left. */
export interface RemovedRoom extends WithChannelId {
  members: string[];
  roles: string[];
  products?: string[];
  channelGroups: string[];
}

/** SOME is for a room that is only listed, ALL for one that is open. */
export type SubscriptionLevel = 'NONE' | 'SOME' | 'ALL';

/** Which of a room's presence traffic is wanted, and which isn't. */
export interface Topics {
  subscribe?: readonly string[];
  unsubscribe?: readonly string[];
}

export interface Room extends WithChannelId {
  channelType: ChannelType;
}

export interface Join extends Room {
  topics: Topics;
}

export interface BulkSubscription {
  channels: Room[];
  topic: Topics;
}

/** What one presence of a room says about one occupant. */
export interface RoomPresence {
  /** The member record id. */
  result: string;
  entities: {
    members: Record<string, Member>;
    channelMemberIds: WithChannelId & WithUserId;
    /** Only while the occupant is online. */
    groupChatPresences?: Record<string, boolean>;
    vCards?: VCards;
    /** Only while a join of the room is under way. */
    subscriptions?: Record<string, SubscriptionLevel>;
  };
  request?: Join & {recordId: string};
}

export interface RankedPresence extends RoomPresence {
  highestRole?: Role;
  timestamp: number;
}

export interface PresenceBatch {
  connected: RankedPresence[];
  disconnected: RankedPresence[];
}

export type InviteStatus = 'pending' | 'received';
