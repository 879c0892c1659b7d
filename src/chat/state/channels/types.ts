import type {ChannelType} from '../addressing/channelTypes';
import type {WithChannelId} from '../ids';

/** The fields of a team that the chat uses. */
export interface ChatTeam {
  guid: string;
  name?: string;
  avatar?: string;
  leader?: string;
  members_ids?: string[] | null;
}

export interface Channel extends WithChannelId {
  channelType: ChannelType;
  /** Only set for the room of a faction (team) in a match, and for an additional room of a hub. */
  secondaryId?: string;
  team?: ChatTeam | null;
}

export interface HubMembership {
  competition?: {guid: string} | null;
}

export interface HubMemberships {
  /** Memberships by hub id. */
  entities: {hubMemberships: Record<string, HubMembership>};
  result: string;
}

/** An entry of the conversation list, which the server stores for all of the user's devices. */
export interface Conversation {
  jid: string;
}
