import {getOccupantUserId} from '#/chat/state/addressing/jids';
import {isOnRoomDomain} from '#/chat/state/addressing/senders';
import {
  error,
  errorAction,
  isRoomAccessDenied,
  isRoomNotFound,
  isRoomServiceUnavailable,
} from '#/chat/state/errors';
import {MEMBER, makeChannelScopedId, makeMemberRecordId} from '#/chat/state/ids';
import {
  GroupChatPresencesActionType,
  updateMemberRolesAction,
  updateUserSubscriptionsAction,
} from '#/chat/state/rooms/actions';
import {joined, left} from '#/chat/state/rooms/presences';
import {getSubscriptionLevel, makeMember} from '#/chat/state/rooms/records';
import {selectIsMember, selectMemberRoles} from '#/chat/state/rooms/selectors';
import {reportLostRoom} from '#/chat/state/rooms/thunks';
import {joinTracker} from '#/chat/state/rooms/trackers';
import type {Member, RoomPresence} from '#/chat/state/rooms/types';
import {receiveAvailability} from '#/chat/state/vCards/thunks';
import {makeVCard, type VCard} from '#/chat/state/vCards/types';
import {xmlUnescape} from '#/chat/state/xmlTemplate';
import logger from '#/core/log/logger';
import {isRecord} from '#/core/records';
import {
  getChild,
  getChildByNamespace,
  getChildElements,
  getChildText,
  hasChildNode,
  type Stanza,
  type XmlElement,
} from '../xml';
import {
  type ConverterContext,
  type ConverterRule,
  getCurrentUserId,
  getDataTexts,
  getJidNode,
  isFromUntrustedSender,
  isPlayerJid,
  makeConverter,
  parseDataFragment,
  parseJson,
  type StanzaResult,
} from './conversion';
import {createChatError, describeStanza} from './errorReports';

const OCCUPANT_NAMESPACE = 'http://jabber.org/protocol/muc#user';

/**
 * A presence that shows whether a user is online. `PresenceBuffers` dispatches such presences in
 * batches, because they arrive very frequently.
 */
export interface BufferedPresence {
  type:
    | 'CHAT_CONNECTED'
    | 'CHAT_DISCONNECTED'
    | 'GROUP_CHAT_PRESENCE_CONNECTED'
    | 'GROUP_CHAT_PRESENCE_DISCONNECTED';
  stanza: Stanza;
}

export const selectIsPresence = ({nodeName}: Stanza): boolean => nodeName === 'presence';
/**
 * Returns the room's id, which is "room" in a sender's address such as `room@domain/user@domain`.
 */
export const selectChannelId = ({asJson}: Stanza): string => getJidNode(asJson._from);
export const selectUserId = ({asJson}: Stanza): string =>
  getJidNode(getOccupantUserId(asJson._from));

/** Presences of available users have no `type`. */
const selectIsUnavailablePresence = ({asJson}: Stanza): boolean => Boolean(asJson._type);

/**
 * Returns the element in which a room describes an occupant (a user who has joined the room).
 * Ignores presences that don't come from a room, because their senders could forge the element.
 */
function selectOccupantItem({asJson}: Stanza): XmlElement | undefined {
  if (!isOnRoomDomain(asJson._from)) return undefined;
  const extension =
    getChildByNamespace(asJson, 'x', OCCUPANT_NAMESPACE) ??
    getChildElements(asJson, 'x').find(element => hasChildNode(element, 'item'));
  return getChild(extension, 'item');
}

const isAffiliated = (stanza: Stanza): boolean => Boolean(selectOccupantItem(stanza)?._affiliation);
const selectReason = (stanza: Stanza) => getChildText(selectOccupantItem(stanza), 'reason');
const createReasonTest = (reason: string) => (stanza: Stanza) => selectReason(stanza) === reason;

/**
 * Whether the room itself has added the metadata in this presence, such as a vCard or roles.
 * Occupants can also add metadata to their own presences, but such presences have none of the
 * reasons below.
 */
const isMetadataFromRoom = (stanza: Stanza): boolean =>
  ['added', 'vcard', 'member_meta'].includes(selectReason(stanza) ?? '');

const selectJoinRequest = (stanza: Stanza, {getState}: ConverterContext) =>
  joinTracker.selectRequest(getState(), {channelId: selectChannelId(stanza)});

const selectOccupantIds = (stanza: Stanza) => ({
  channelId: selectChannelId(stanza),
  userId: selectUserId(stanza),
});

export const selectIsSubscribeSuccess = (stanza: Stanza, context: ConverterContext): boolean =>
  isAffiliated(stanza) &&
  !selectIsUnavailablePresence(stanza) &&
  !!selectJoinRequest(stanza, context);

/** Whether the presence belongs to a new member of the room. */
function isGroupChatJoined(stanza: Stanza, {getState}: ConverterContext): boolean {
  const reason = selectReason(stanza);
  const memberId = makeMemberRecordId(selectOccupantIds(stanza));
  return reason === 'added' || (reason !== 'removed' && !selectIsMember(getState(), {memberId}));
}

/** Returns the record ids of these roles without duplicates. */
const makeRoleRecordIds = (channelId: string, roleIds: string[]): string[] =>
  [...new Set(roleIds)].map(role => makeChannelScopedId(channelId, role));

function parseVCard(vCard: XmlElement): VCard {
  const unescapeText = (text: string | undefined) => text && xmlUnescape(text);
  return makeVCard({
    nickname: unescapeText(getChildText(vCard, 'nickname')),
    avatar: unescapeText(getChildText(getChild(vCard, 'photo'), 'extval')),
    show: getChildText(vCard, 'show'),
  });
}

/** Returns the roles from a room's metadata, or undefined if the metadata contains none. */
function parseRoles(metadata: XmlElement | undefined, channelId: string): string[] | undefined {
  const {roles} = parseDataFragment(metadata);
  return Array.isArray(roles)
    ? makeRoleRecordIds(channelId, [...roles.map(String), MEMBER])
    : undefined;
}

/**
 * Parses the presence of a user in a room. If the player's own request to join is pending, this
 * presence confirms the join, and the result contains the request.
 */
export function parseGroupChatPresence(stanza: Stanza, context: ConverterContext): RoomPresence {
  const {channelId, userId} = selectOccupantIds(stanza);
  const memberId = makeMemberRecordId({channelId, userId});
  const metadata = isMetadataFromRoom(stanza) ? stanza.asJson : undefined;
  const roles =
    parseRoles(metadata, channelId) ??
    selectMemberRoles(context.getState(), {memberId}) ??
    makeRoleRecordIds(channelId, [MEMBER]);
  const entities: RoomPresence['entities'] = {
    members: {[memberId]: makeMember({channelId, userId, roles})},
    channelMemberIds: {channelId, userId},
  };
  const vCard = getChild(metadata, 'vCard');
  if (vCard) entities.vCards = {[userId]: parseVCard(vCard)};
  if (!selectIsUnavailablePresence(stanza)) entities.groupChatPresences = {[memberId]: true};

  const request = selectJoinRequest(stanza, context);
  if (!request) return {result: memberId, entities};
  entities.subscriptions = {[channelId]: getSubscriptionLevel(request.topics)};
  return {result: memberId, entities, request};
}

/**
 * Returns the JSON object in a presence that has this key. If there is none, callers must keep the
 * stored value.
 */
function findFragment({asJson}: Stanza, key: string) {
  const texts = getDataTexts(asJson);
  const text =
    texts.length === 1 ? texts[0] : texts.find(candidate => candidate.includes(`"${key}":`));
  const fragment = text ? parseJson(text) : {};
  return key in fragment ? fragment : undefined;
}

export function parseMemberMetaUpdate(stanza: Stanza): Member | undefined {
  const fragment = findFragment(stanza, 'roles');
  if (!fragment) return undefined;
  const {channelId, userId} = selectOccupantIds(stanza);
  const roleIds = Array.isArray(fragment.roles) ? fragment.roles.map(String) : [];
  return {channelId, userId, roles: makeRoleRecordIds(channelId, [MEMBER, ...roleIds])};
}

/**
 * Returns the organizers' products to which a user subscribes. In the network format, `s` contains
 * all subscriptions by product id, and `t` is the type of a subscription.
 */
export function parseUserMetaUpdate(stanza: Stanza) {
  const fragment = findFragment(stanza, 's');
  if (!fragment) return undefined;
  const subs = Object.entries(isRecord(fragment.s) ? fragment.s : {})
    .filter(([, entry]) => isRecord(entry) && entry.t === 'organizer')
    .map(([productId]) => productId);
  return {userId: selectUserId(stanza), subs};
}

function parseAvailability(stanza: Stanza) {
  const {_from} = stanza.asJson;
  const userId = isOnRoomDomain(_from) ? selectUserId(stanza) : getJidNode(_from);
  const vCard = makeVCard({show: getChildText(stanza.asJson, 'show')});
  return {entities: {vCards: {[userId]: vCard}}, result: userId};
}

const createBufferedPresence = (type: BufferedPresence['type']) => (stanza: Stanza) => ({
  type,
  stanza,
});

/** Whether the sender is a bot, a room itself, or a user of another server. */
function isIgnoredSender({asJson: {_from}}: Stanza): boolean {
  if (_from?.split('/')[1] === 'bot') return true;
  return isOnRoomDomain(_from) ? !getOccupantUserId(_from) : !isPlayerJid(_from);
}

const isOwnOccupant = ({asJson: {_from}}: Stanza, context: ConverterContext): boolean =>
  isOnRoomDomain(_from) && getOccupantUserId(_from) === getCurrentUserId(context);

/**
 * Whether a presence reports an error. When a room rejects a join, the sender is the player's own
 * address in the room. Errors from other occupants are ignored, because they could be forged.
 */
const isError = (stanza: Stanza, context: ConverterContext): boolean =>
  hasChildNode(stanza.asJson, 'error') &&
  (isOwnOccupant(stanza, context) || !isFromUntrustedSender(stanza, context));

const RULES: ConverterRule<StanzaResult | BufferedPresence>[] = [
  {
    type: 'ERROR',
    test: isError,
    convert(stanza) {
      const message = `Error in presenceToActions: ${describeStanza(stanza.asJson)}`;
      const failure = createChatError({errorType: 'PRESENCE_ERROR', data: stanza, message});
      // Don't log expected errors. Match rooms deny access to spectators, and during an outage,
      // every phone would report each failed join.
      const isExpectedError =
        isOnRoomDomain(stanza.asJson._from) &&
        [isRoomAccessDenied, isRoomNotFound, isRoomServiceUnavailable].some(test => test(failure));
      return isExpectedError ? errorAction(failure) : error(failure);
    },
  },
  {type: 'IGNORED', test: isIgnoredSender},
  {
    type: 'AVAILABILITY',
    test: ({asJson}) => getChildText(asJson, 'show'),
    convert: stanza => receiveAvailability(parseAvailability(stanza)),
  },
  {
    type: 'CHAT_CONNECTED',
    test: stanza => isPlayerJid(stanza.asJson._from) && !selectIsUnavailablePresence(stanza),
    convert: createBufferedPresence('CHAT_CONNECTED'),
  },
  {
    type: 'CHAT_DISCONNECTED',
    test: ({asJson}) => isPlayerJid(asJson._from),
    convert: createBufferedPresence('CHAT_DISCONNECTED'),
  },
  {type: 'IGNORED', test: stanza => !isAffiliated(stanza)},
  {
    type: 'REMOVED_FROM_ROOM',
    test: (stanza, context) =>
      selectIsUnavailablePresence(stanza) &&
      isOwnOccupant(stanza, context) &&
      !createReasonTest('removed')(stanza),
    convert: stanza => reportLostRoom({channelId: selectChannelId(stanza)}),
  },
  {
    type: 'SUBSCRIBE_SUCCESS',
    test: selectIsSubscribeSuccess,
    convert(stanza, context) {
      const {request, ...presence} = parseGroupChatPresence(stanza, context);
      return request ? joinTracker.actions.success({...presence, request}) : null;
    },
  },
  {
    type: 'GROUP_CHAT_JOINED',
    test: isGroupChatJoined,
    convert: (stanza, context) => joined(parseGroupChatPresence(stanza, context)),
  },
  {
    type: 'USER_META_UPDATE',
    test: createReasonTest('user_meta'),
    convert(stanza) {
      const update = parseUserMetaUpdate(stanza);
      return update ? updateUserSubscriptionsAction(update) : null;
    },
  },
  {
    type: 'MEMBER_META_UPDATE',
    test: createReasonTest('member_meta'),
    convert(stanza) {
      const member = parseMemberMetaUpdate(stanza);
      return member ? updateMemberRolesAction(member) : null;
    },
  },
  {
    type: 'GROUP_CHAT_LEFT',
    test: createReasonTest('removed'),
    convert: (stanza, context) => left(parseGroupChatPresence(stanza, context)),
  },
  {
    type: 'GROUP_CHAT_CONNECTED',
    test: stanza => !selectReason(stanza) && !selectIsUnavailablePresence(stanza),
    convert: createBufferedPresence(GroupChatPresencesActionType.GroupChatPresenceConnected),
  },
  {
    type: 'GROUP_CHAT_DISCONNECTED',
    test: stanza => !selectReason(stanza),
    convert: createBufferedPresence(GroupChatPresencesActionType.GroupChatPresenceDisconnected),
  },
  {
    type: 'V_CARD_UPDATE',
    test: createReasonTest('vcard'),
    convert: (stanza, context) => receiveAvailability(parseGroupChatPresence(stanza, context)),
  },
];

export const {typeIdentifier, converter} = makeConverter('presence', RULES, stanza =>
  logger.error(`unidentified presence ${describeStanza(stanza)}`),
);
