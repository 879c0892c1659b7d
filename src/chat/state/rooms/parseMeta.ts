/*
 * Splits one metadata response, with its mostly abbreviated keys, into the entity maps that
 * several slices store. `parseMeta` settles the room's roles first and passes the same roles to
 * the parsers of subscriptions and members, whose results it merges with its own. Records that
 * belong to a room, such as members, roles, groups and mutes, get ids scoped to the channel,
 * whereas vCards and subscriptions are keyed by user id or product id. The groups are filled while
 * looping over the members, so their final flags can be set only afterwards.
 */
import {getSetting} from '#/core/config/settings';
import logger from '#/core/log/logger';
import {getOwn, setOwn} from '#/core/records';
import {MEMBER, makeChannelScopedId} from '../ids';
import {makeVCard} from '../vCards/types';
import {
  compareRanking,
  makeChannelGroup,
  makeMember,
  memberRole,
  OFFLINE,
  ONLINE,
  roleToOnlineGroupId,
} from './records';
import type {ChannelGroup, MetaResponse, ParsedMeta, Role} from './types';

type Entities = ParsedMeta['entities'];
type Roles = Record<string, Role>;

/**
 * Links a product to its role: product "abc" has the role id "p-abc". The prefix is added to look
 * up the role, and cut off to get the product id back.
 */
const PRODUCT_ROLE_PREFIX = 'p-';

/** Returns the product subscriptions of a room's members, and the products. */
function parseSubscriptions({users_meta}: MetaResponse, roles: Roles) {
  const userSubscriptions: Entities['userSubscriptions'] = {};
  const productSubscriptions: Entities['productSubscriptions'] = {};
  for (const [userId, user] of Object.entries(users_meta ?? {})) {
    const subscriptions = Object.entries(user?.s ?? {});
    // A user without subscriptions gets an empty list, not a missing entry.
    setOwn(
      userSubscriptions,
      userId,
      subscriptions.map(([productId]) => productId),
    );
    for (const [productId, subscription] of subscriptions) {
      // Many members can subscribe to the same product. The first subscription found defines the
      // product's record.
      if (getOwn(productSubscriptions, productId)) continue;
      const role = roles[PRODUCT_ROLE_PREFIX + productId];
      const {t: kind, i: organizerId, product_name, product_id} = subscription;
      // The name stays empty if the product's role is just called "Subscriber".
      const name = /^subs/im.test(role?.name ?? '') ? '' : product_name;
      const ranking = role?.ranking ?? 0;
      const product = {t: kind, i: organizerId, n: name, r: ranking, p: product_id};
      setOwn(productSubscriptions, productId, product);
    }
  }
  return {userSubscriptions, productSubscriptions};
}

/**
 * Drops duplicate roles and roles that the room doesn't define, and adds MEMBER. With the roles
 * "mod" and MEMBER defined, ["mod", "ghost"] becomes ["mod", MEMBER]. The result is never empty,
 * even if MEMBER itself isn't defined.
 */
function getKnownRoleIds(roleIds: string[] | undefined, roles: Roles): string[] {
  const knownRoleIds = [...new Set([...(roleIds ?? []), MEMBER])].filter(id => getOwn(roles, id));
  return knownRoleIds.length > 0 ? knownRoleIds : [MEMBER];
}

function parseMembers(response: MetaResponse, channelId: string, roles: Roles) {
  const makeRecordId = (key: string) => makeChannelScopedId(channelId, key);
  // The order matters twice: the first match below is taken as a member's highest role, and the
  // groups are created in this order.
  const visibleRoles = Object.values(roles)
    .filter(role => role.visibleOnChat)
    .sort(compareRanking);

  // Create empty groups as well, because members who come online later need an existing group.
  const groups = new Map<string, ChannelGroup>();
  for (const role of visibleRoles) {
    if (role.id !== MEMBER) groups.set(role.id, makeChannelGroup(channelId, role.id, role));
  }
  // These two come last in the map, and so also last in the room's list of group ids.
  for (const group of [ONLINE, OFFLINE]) groups.set(group, makeChannelGroup(channelId, group));

  function getRoleAssignment(ownRoleIds?: string[]) {
    const roleIds = getKnownRoleIds(ownRoleIds, roles);
    // A member who has only roles that aren't visible in the chat is grouped like a plain member.
    const highestRoleId = visibleRoles.find(({id}) => roleIds.includes(id))?.id ?? MEMBER;
    return {roleIds: roleIds.map(makeRecordId), onlineGroup: roleToOnlineGroupId(highestRoleId)};
  }
  // Most members of a large room have no special role, so they share one result to save memory.
  const defaultAssignment = getRoleAssignment();
  const botId = getSetting('__XMPP_BOT_JID__');

  const userIds: string[] = [];
  const vCards: Entities['vCards'] = {};
  const members: Entities['members'] = {};
  const groupChatPresences: Entities['groupChatPresences'] = {};
  for (const {u: userId, o: isOnline, m: metadata, v: vCard} of response.members ?? []) {
    // Entries without a user id and the bot are left out of all results, including the user ids
    // and groups.
    if (!userId || userId === 'bot' || userId === botId) continue;
    const memberId = makeRecordId(userId);
    const roleAssignment = metadata?.roles?.length
      ? getRoleAssignment(metadata.roles)
      : defaultAssignment;
    userIds.push(userId);
    members[memberId] = makeMember({channelId, userId, roles: roleAssignment.roleIds});
    if (vCard) {
      const {a: avatar, n: nickname, d, h} = vCard;
      setOwn(vCards, userId, makeVCard({avatar, nickname, show: d || h}));
    } else {
      // The member is still added to the records and to a group. Only the vCard is missing.
      logger.error('vCardForMember no vCard', {extra: [['userId', userId]]});
    }
    // Offline members get no entry, so a missing key means offline.
    if (isOnline) groupChatPresences[memberId] = true;
    groups.get(isOnline ? roleAssignment.onlineGroup : OFFLINE)?.members.push(memberId);
  }
  // This has to wait until all members are in their groups.
  for (const group of groups.values()) group.isUnused = group.members.length === 0;

  // Both id lists share one array of plain user ids. The group ids in `meta` keep the insertion
  // order of the map.
  return {
    vCards,
    members,
    groupChatPresences,
    channelMemberIds: {[channelId]: userIds},
    channelUserIds: {[channelId]: userIds},
    channelGroups: Object.fromEntries(
      [...groups].map(([key, group]) => [makeRecordId(key), group]),
    ),
    meta: {[channelId]: {channelGroups: [...groups.keys()].map(makeRecordId)}},
  };
}

/** Converts a room's metadata to records for all slices that store a part of the metadata. */
export function parseMeta(response: MetaResponse, channelId: string): ParsedMeta {
  const {info, room_meta} = response;
  const {n: name, p: pinnedMessageIds, m: mutes} = info ?? {};
  // A room without roles gets MEMBER as its only role, so the parsers below can rely on having
  // roles.
  const roles = room_meta?.roles ?? {[MEMBER]: memberRole};
  const roleEntries = Object.entries(roles);
  const makeRecordId = (key: string) => makeChannelScopedId(channelId, key);
  // The role id "p-abc" of type "product" yields the product id "abc".
  const productIds = roleEntries
    .filter(([, role]) => role.type === 'product')
    .map(([id]) => id.slice(PRODUCT_ROLE_PREFIX.length));

  // An empty organizer id becomes undefined, and missing pins or mutes become empty collections.
  // The completed `roles` replace those in `room_meta`, so the stored metadata includes the
  // default role too.
  return {
    result: channelId,
    channelId,
    entities: {
      groupChatInfos: {
        [channelId]: {name, organizerId: room_meta?.organizer_id || undefined},
      },
      channelMetadata: {[channelId]: {...room_meta, roles}},
      channelPinIds: {[channelId]: pinnedMessageIds ?? []},
      mutedUsers: Object.fromEntries(
        Object.entries(mutes ?? {}).map(([userId, {e: expire, b: by}]) => [
          makeRecordId(userId),
          {expire, by},
        ]),
      ),
      roles: Object.fromEntries(roleEntries.map(([id, role]) => [makeRecordId(id), role])),
      channelRoleIds: {[channelId]: Object.keys(roles).map(makeRecordId)},
      channelProductIds: {[channelId]: productIds},
      ...parseSubscriptions(response, roles),
      ...parseMembers(response, channelId, roles),
    },
  };
}
