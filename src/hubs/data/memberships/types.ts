import type {Hub} from '../hub/types';

export interface HubMembership {
  roles?: string[] | null;
  permissions?: string[] | null;
  /** Only set in the list of a user's hubs. */
  competition?: Pick<Hub, 'guid' | 'name' | 'avatar' | 'currentPlayersJoined'> | null;
  /** Only set in the list of a hub's members. */
  user?: {guid: string; nickname?: string; avatar?: string} | null;
}
