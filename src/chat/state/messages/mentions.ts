import type {RootState} from '#/app/rootReducer';
import {getChatDomain, makeUserJid} from '../addressing/jids';
import type {WithChannelId} from '../ids';
import {chatPermissions, selectUserChannelPermissions} from '../rooms/permissions';
import {findUserByNickname, selectVCards} from '../vCards/selectors';
import type {VCards} from '../vCards/types';
import {MentionType, type Reference} from './types';

export const MentionUriNamespace = {xmpp: 'xmpp', room: 'room'} as const;
export const MentionUriRoomValue = {here: 'here', everyone: 'everyone'} as const;
export const channelMentionLabels = {EVERYONE: '@everyone', HERE: '@here'} as const;

const USER_URI = `${MentionUriNamespace.xmpp}:`;
const HERE_URI = `${MentionUriNamespace.room}:${MentionUriRoomValue.here}`;
const EVERYONE_URI = `${MentionUriNamespace.room}:${MentionUriRoomValue.everyone}`;

const MENTION_PATTERN = /@[\w\u00c0-\u00d6\u00d8-\u00f6\u00f8-\u00ff-]+/g;

interface MentionContext {
  vCards: VCards;
  canMentionHere?: boolean;
  canMentionEveryone?: boolean;
}

/**
 * Returns the URI for a mention such as "@ann" or "@here". The URI identifies a user or a group. If
 * a user's nickname is "here" or "everyone", the URI identifies this user.
 */
function getMentionUri(
  mention: string,
  {vCards, canMentionHere, canMentionEveryone}: MentionContext,
) {
  const userId = findUserByNickname(vCards, mention.slice(1));
  if (userId) return USER_URI + makeUserJid(userId);
  if (canMentionEveryone && mention === channelMentionLabels.EVERYONE) return EVERYONE_URI;
  return canMentionHere && mention === channelMentionLabels.HERE ? HERE_URI : undefined;
}

export function referencesFromString({
  string = '',
  ...mentionContext
}: MentionContext & {string?: string}): Reference[] {
  return [...string.matchAll(MENTION_PATTERN)].flatMap(({0: mention, index: begin}) => {
    const uri = getMentionUri(mention, mentionContext);
    return uri ? [{begin, end: begin + mention.length, uri, mention: getUriMention(uri)}] : [];
  });
}

/**
 * Returns the mentions in a text. Ignores "@here" and "@everyone" if the author isn't allowed to
 * use them in this channel.
 */
export function referencesFromMessage(
  state: RootState,
  {body, channelId, from}: WithChannelId & {body: string; from: string},
): Reference[] {
  const permissions = selectUserChannelPermissions(state, {channelId, userId: from});
  return referencesFromString({
    string: body,
    vCards: selectVCards(state),
    canMentionHere: permissions.includes(chatPermissions.CHAT_MNT_HERE),
    canMentionEveryone: permissions.includes(chatPermissions.CHAT_MNT_EVERYONE),
  });
}

export function selectMentionTypeFromUri(uri: string): MentionType | undefined {
  if (uri.includes(USER_URI)) return MentionType.USER;
  if (uri.includes(HERE_URI)) return MentionType.HERE;
  return uri.includes(EVERYONE_URI) ? MentionType.EVERYONE : undefined;
}

export const mentionUriToUserId = (uri: string): string | undefined =>
  uri.split(`@${getChatDomain()}`)[0]?.split(USER_URI)[1];

/** Returns the target of a mention's URI: a user id, "here" or "everyone". */
export function getUriMention(uri: string): string | undefined {
  const [scheme, rest] = uri.split(':');
  if (scheme === MentionUriNamespace.xmpp) return rest?.split('@')[0];
  return scheme === MentionUriNamespace.room ? rest : undefined;
}

/** Maps each mention in a text, such as "@Ann", to the user id or group that it names. */
export const findMentions = (
  text: string,
  references: readonly Reference[] | null | undefined,
): Record<string, string> =>
  Object.fromEntries(
    references?.flatMap(({begin, end, mention}) =>
      mention ? [[text.slice(begin, end), mention]] : [],
    ) ?? [],
  );
