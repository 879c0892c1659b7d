import type {ChannelType} from '../addressing/channelTypes';
import type {WithChannelId, WithUserId} from '../ids';
import type {VCards} from '../vCards/types';

export interface Role {
  /** The key in the room's list of roles: "member", a custom id, or "p-" with a product id. */
  id: string;
  type?: string;
  /** A lower number means a higher role. */
  ranking?: number;
  permissions?: string[];
  name?: string;
  mentionable?: boolean;
  visibleOnChat?: boolean;
  color?: string;
}

export interface Member extends WithChannelId, WithUserId {
  /** The record ids of the member's roles. Every member has at least one role. */
  roles: string[];
}

/**
 * A section of the member list. It contains the online members of one role, all other online
 * members, or the offline members.
 */
export interface ChannelGroup {
  title: string;
  /** The record ids of the group's members. */
  members: string[];
  /** "online", "offline" or the id of a role. */
  group: string;
  /** The record id of the role, if the group has one. */
  role?: string;
  /** Groups that have been empty since the room was loaded are hidden in the member list. */
  isUnused?: boolean;
}

export interface RoomMeta {
  /** The record ids of the groups in display order, including empty groups. */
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
  /** The kind of product. */
  t?: string;
  /** The id of the organizer that sells the product. */
  i?: string;
  /** The product's name. */
  n?: string;
  /** The ranking of the role that comes with the product. */
  r: number;
  /** The product's id. */
  p?: string;
}

export interface RoomSettings {
  organizer_id?: string;
  roles?: Record<string, Role> | null;
}

/** The metadata of a room, in the format of the chat's REST API. */
export interface MetaResponse {
  /**
   * The room's name (`n`), pinned messages (`p`) and muted users (`m`). Each mute contains its end
   * (`e`) and the user who set it (`b`).
   */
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
        /** Whether the member is online. */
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

/** A room that the user has left, with the ids of all records to remove. */
export interface RemovedRoom extends WithChannelId {
  members: string[];
  roles: string[];
  products?: string[];
  channelGroups: string[];
}

/**
 * Determines which presences of members a room sends to this device. ALL is for the open room,
 * because its member list must be up to date. SOME is for rooms in the background. NONE means that
 * the user hasn't joined the room.
 */
export type SubscriptionLevel = 'NONE' | 'SOME' | 'ALL';

/** The kinds of presences that a room should or shouldn't send to this device. */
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

/** The content of a presence that a room sent about one of its members. */
export interface RoomPresence {
  /** The record id of the member. */
  result: string;
  entities: {
    members: Record<string, Member>;
    channelMemberIds: WithChannelId & WithUserId;
    /** Only set while the member is online. */
    groupChatPresences?: Record<string, boolean>;
    vCards?: VCards;
    /** Only set while the user is joining the room. */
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
