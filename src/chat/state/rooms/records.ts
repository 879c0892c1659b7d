import {MEMBER, makeChannelScopedId} from '../ids';
import type {ChannelGroup, Member, Role, SubscriptionLevel, Topics} from './types';

export const ONLINE = 'online';
export const OFFLINE = 'offline';

/** Also the ranking of a role that has none. */
export const LOWEST_RANKING = 1000;

export const memberRole: Role = {
  type: 'predefined',
  ranking: LOWEST_RANKING,
  permissions: [],
  name: MEMBER,
  mentionable: true,
  id: MEMBER,
  visibleOnChat: true,
  color: '#ffffff',
};

export const compareRanking = (a: Role, b: Role): number =>
  (a.ranking ?? LOWEST_RANKING) - (b.ranking ?? LOWEST_RANKING);

export function makeMember({channelId, userId, roles}: Member): Member {
  if (roles.length === 0) {
    throw new Error(
      'members.schema.makeRecord members must have at least one role.\n      You probably want to use makeMemberChannelRoleId to set default member role.',
    );
  }
  return {channelId, userId, roles};
}

export const roleToOnlineGroupId = (roleId: string): string =>
  roleId === MEMBER ? ONLINE : roleId;

/** A group that nobody is in yet. */
export function makeChannelGroup(channelId: string, group: string, role?: Role): ChannelGroup {
  const hasRole = role && group !== ONLINE && group !== OFFLINE;
  return hasRole
    ? {title: role.name || group, members: [], group, role: makeChannelScopedId(channelId, group)}
    : {title: group, members: [], group};
}

export const PRESENCE_UPDATES = 'presence_updates';
export const INITIAL_PRESENCES = 'initial_presences';

/** Who is in a room comes with its metadata, so no level asks for the initial presences. */
export const TOPICS: Record<SubscriptionLevel, Topics> = {
  NONE: {},
  SOME: {unsubscribe: [INITIAL_PRESENCES, PRESENCE_UPDATES]},
  ALL: {unsubscribe: [INITIAL_PRESENCES]},
};

/** The level that a join with these topics reaches. */
export const getSubscriptionLevel = ({unsubscribe}: Topics): SubscriptionLevel =>
  unsubscribe?.includes(PRESENCE_UPDATES) ? 'SOME' : 'ALL';
