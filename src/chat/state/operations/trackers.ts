// Operations on messages and members. For most of them, the response only marks the request as
// finished. The change itself arrives as an event, like for everybody else in the channel.
import type {RootState} from '#/app/rootReducer';
import {makeUserJid} from '../addressing/jids';
import {selectCurrentUserJid, selectIsGroupChat, selectJid} from '../channels/selectors';
import type {WithChannelId, WithMessageId, WithUserId} from '../ids';
import {selectMessageChannelJid} from '../messages/selectors';
import {replacePremiumEmojis} from '../products/premiumEmoji';
import {makeIqTracker} from '../requests/makeIqTracker';
import type {PinnedMessages} from './actions';
import * as stanzas from './stanzas';

/**
 * Returns the address of the archive that stores a message. Rooms store their own messages, and the
 * user's account stores those of one-to-one chats.
 */
const selectArchiveJid = (state: RootState, messageId: string, isGroupChat = true) =>
  isGroupChat ? selectMessageChannelJid(state, {messageId}) : selectCurrentUserJid(state);

export const deleteTracker = makeIqTracker<stanzas.Deletion, 'messageId'>({
  actionId: 'DELETE',
  recordKey: 'messageId',
  stateKey: 'deleteRequests',
  makeStanza: (deletion, {getState}): string | undefined => {
    // `isGroupChat` may be undefined here. Both `selectArchiveJid` and `makeDelete` then assume a
    // room, so the address and the namespace agree.
    const channelJid = selectArchiveJid(getState(), deletion.messageId, deletion.isGroupChat);
    // A limit of 0 deletes all messages of the user, so start with the very first one.
    const messageId = deletion.limit === 0 ? '0' : deletion.messageId;
    // The new `messageId` must come after the spread, or the original id would win. With a
    // `userJid`, limit 0 and id '57', the stanza starts from '0', although the address was looked
    // up with '57'. If no address was found, that empty value is returned instead of a stanza.
    return channelJid && stanzas.makeDelete({...deletion, messageId, channelJid});
  },
});

export const editTracker = makeIqTracker<stanzas.Edit, 'messageId'>({
  actionId: 'EDIT',
  recordKey: 'messageId',
  stateKey: 'editRequests',
  // The default is set before both uses, because `selectArchiveJid` takes an undefined
  // `isGroupChat` as a room but `makeEdit` takes it as a one-to-one chat. Without it, an edit
  // could go to a room's address with the one-to-one namespace.
  makeStanza: ({isGroupChat = true, ...edit}, {getState}): string | undefined => {
    const channelJid = selectArchiveJid(getState(), edit.messageId, isGroupChat);
    // Aliases such as ":pro_big_smile:" become emoji codes before the body is placed in the XML.
    const body = replacePremiumEmojis(edit.body, getState());
    return channelJid && stanzas.makeEdit({...edit, isGroupChat, body, channelJid});
  },
});

/**
 * Builds the trackers for pinning and unpinning, which differ only in their ids and the update
 * name. `selectArchiveJid` gets no `isGroupChat`, so it looks up the address of the message's
 * channel, not the user's account.
 */
const makePinTracker = (actionId: string, stateKey: string, update: stanzas.PinUpdate) =>
  makeIqTracker<WithMessageId, 'messageId'>({
    actionId,
    recordKey: 'messageId',
    stateKey,
    makeStanza: ({messageId, queryId}, {getState}): string | undefined => {
      const channelJid = selectArchiveJid(getState(), messageId);
      return (
        channelJid && stanzas.makePinUpdate({queryId, channelJid, update, messageIds: [messageId]})
      );
    },
  });

export const pinTracker = makePinTracker('PIN', 'pinRequests', 'pinned');
export const unpinTracker = makePinTracker('UNPIN', 'unpinRequests', 'unpinned');

/**
 * Unlike a pin or unpin request, this one brings data back: the slice merges the pins of its
 * successful response, as it does for `getPinnedMessagesTracker`.
 */
export const readPinsTracker = makeIqTracker<
  WithChannelId & {messageIds: string[]},
  'channelId',
  PinnedMessages
>({
  actionId: 'READ_PINS',
  recordKey: 'channelId',
  stateKey: 'readPinsRequests',
  makeStanza: (params, {getState}): string => {
    // Without ids the query would be empty, so this throws before a stanza is built.
    if (!params.messageIds?.length) throw new Error('readPinsRequests requires messageids');
    return stanzas.makePinUpdate({
      ...params,
      update: 'read',
      channelJid: selectJid(getState(), params),
    });
  },
});

export const getPinnedMessagesTracker = makeIqTracker<WithChannelId, 'channelId', PinnedMessages>({
  actionId: 'GET_PINNED_MESSAGES',
  recordKey: 'channelId',
  stateKey: 'getPinnedMessagesRequests',
  makeStanza: (params, {getState}): string =>
    stanzas.makeGetPinnedMessages({...params, channelJid: selectJid(getState(), params)}),
});

/**
 * Resolves the two addresses that the mute and unmute stanzas need. Both trackers spread the
 * result over their params, which supply the remaining fields such as `duration`.
 */
const selectMuteJids = (state: RootState, {channelId, userId}: WithChannelId & WithUserId) => ({
  channelJid: selectJid(state, {channelId}),
  userJid: makeUserJid(userId),
});

export const muteUserTracker = makeIqTracker<
  WithChannelId & WithUserId & {duration: number},
  'userId'
>({
  actionId: 'MUTE_USER',
  recordKey: 'userId',
  stateKey: 'muteUserRequests',
  makeStanza: (params, {getState}): string =>
    stanzas.makeMute({...params, ...selectMuteJids(getState(), params)}),
});

export const unmuteUserTracker = makeIqTracker<WithChannelId & WithUserId, 'userId'>({
  actionId: 'UNMUTE_USER',
  recordKey: 'userId',
  stateKey: 'unmuteUserRequests',
  makeStanza: (params, {getState}): string =>
    stanzas.makeUnmute({...params, ...selectMuteJids(getState(), params)}),
});

export const reactionTracker = makeIqTracker<WithChannelId & stanzas.Reaction, 'messageId'>({
  actionId: 'REACTION',
  recordKey: 'messageId',
  stateKey: 'reactionToMessageRequests',
  makeStanza: (reaction, {getState, chatConnection}): string | undefined => {
    // A reaction carries a `channelId` instead of an `isGroupChat` flag, so the kind of chat is
    // looked up in the state.
    const isGroupChat = selectIsGroupChat(getState(), reaction);
    const channelJid = selectArchiveJid(getState(), reaction.messageId, isGroupChat);
    // A one-to-one reaction is addressed to the current user's account and also carries the
    // connection's own address as `jid`. In a room, `from` stays undefined.
    const from = isGroupChat ? undefined : chatConnection.jid;
    return channelJid && stanzas.makeReactionStanza({...reaction, channelJid, from});
  },
});

export const deleteReq = deleteTracker.requestMethod;
export const editRequest = editTracker.requestMethod;
export const pin = pinTracker.requestMethod;
export const unpin = unpinTracker.requestMethod;
export const readPins = readPinsTracker.requestMethod;
export const getPinnedMessages = getPinnedMessagesTracker.requestMethod;
export const muteUser = muteUserTracker.requestMethod;
export const unmuteUser = unmuteUserTracker.requestMethod;
export const reactionToMessageRequest = reactionTracker.requestMethod;
