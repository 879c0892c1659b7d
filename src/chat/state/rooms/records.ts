import {MEMBER, makeChannelScopedId} from '../ids';
import type {ChannelGroup, Member, Role, SubscriptionLevel, Topics} from './types';

export const ONLINE = 'online';
export const OFFLINE = 'offline';

/** The ranking of the default role and of roles without a ranking. Lower numbers rank higher. */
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

/** Creates a group without members. */
export function makeChannelGroup(channelId: string, group: string, role?: Role): ChannelGroup {
  const hasRole = role && group !== ONLINE && group !== OFFLINE;
  return hasRole
    ? {title: role.name || group, members: [], group, role: makeChannelScopedId(channelId, group)}
    : {title: group, members: [], group};
}

export const PRESENCE_UPDATES = 'presence_updates';
export const INITIAL_PRESENCES = 'initial_presences';

/**
 * The presences that a room sends at each subscription level. Initial presences are never
 * requested, because the room's metadata already shows who is online.
 */
export const TOPICS: Record<SubscriptionLevel, Topics> = {
  NONE: {},
  SOME: {unsubscribe: [INITIAL_PRESENCES, PRESENCE_UPDATES]},
  ALL: {unsubscribe: [INITIAL_PRESENCES]},
};

/** Returns the subscription level of a room that was joined with these topics. */
export const getSubscriptionLevel = ({unsubscribe}: Topics): SubscriptionLevel =>
  unsubscribe?.includes(PRESENCE_UPDATES) ? 'SOME' : 'ALL';
