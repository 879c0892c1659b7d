import type {ChannelType} from '../addressing/channelTypes';
import type {WithChannelId} from '../ids';

/** What the chat reads of a team. */
export interface ChatTeam {
  guid: string;
  name?: string;
  avatar?: string;
  leader?: string;
  members_ids?: string[] | null;
}

export interface Channel extends WithChannelId {
  channelType: ChannelType;
  /** The faction of a match's team room, or the further room of a hub. */
  secondaryId?: string;
  team?: ChatTeam | null;
}

export interface HubMembership {
  competition?: {guid: string} | null;
}

export interface HubMemberships {
  /** By hub id. */
  entities: {hubMemberships: Record<string, HubMembership>};
  result: string;
}

/** An entry of the list that the user's clients keep on the server. */
export interface Conversation {
  jid: string;
}
