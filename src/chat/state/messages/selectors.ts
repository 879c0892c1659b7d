/*
 * Reads messages, local copies of unsent messages and drafts from the store. Server messages take
 * two steps: `channelMessageIds` gives a channel's ids in order, and `messages` holds the records
 * under those ids. Local copies are stored by channel instead, and are split here by status. The
 * `makeSelect…` functions return a new selector at each call, so a caller should create one and
 * keep it, or its cached result is lost.
 */
import {createSelector} from '@reduxjs/toolkit';
import type {RootState} from '#/app/rootReducer';
import {getOwn} from '#/core/records';
import {createStableSelector} from '#/core/store/createStableSelector';
import {
  makeRecordPropSelector,
  makeRecordSelector,
  makeRecordsSelector,
  type Records,
} from '#/core/store/recordStoreHelpers';
import {selectJid} from '../channels/selectors';
import type {WithChannelId, WithMessageId} from '../ids';
import {isTrueAttribute, xmlUnescape} from '../xmlTemplate';
import {extractUrls, getPreviewLink} from './links';
import {findMentions} from './mentions';
import type {LocalMessage, Message} from './types';

export const selectMessages = makeRecordsSelector('messages');
export const selectMessage = makeRecordSelector('messages', 'messageId');

const createFieldSelector = makeRecordPropSelector(selectMessage);
export const selectMessageBody = createFieldSelector('body');
export const selectMessageTimestamp = createFieldSelector('timestamp');
export const selectMessageReferences = createFieldSelector('references');
export const selectMessageFrom = createFieldSelector('from');
export const selectMessageChannelId = createFieldSelector('channelId');
export const selectMessageUpload = createFieldSelector('upload');
export const selectEmojiBlacklist = createFieldSelector('emojiBlacklist');

export const selectMessageUploadUrl = (state: RootState, props: WithMessageId) =>
  selectMessageUpload(state, props)?.src;

export const isSensitive = (upload: Message['upload']): boolean =>
  isTrueAttribute(upload?.sensitive);

export const selectIsMessageUploadSensitive = (state: RootState, props: WithMessageId): boolean =>
  isSensitive(selectMessageUpload(state, props));

/** Returns the address of a message's channel, or undefined if the message isn't loaded. */
export function selectMessageChannelJid(
  state: RootState,
  props: WithMessageId,
): string | undefined {
  const channelId = selectMessageChannelId(state, props);
  return channelId && selectJid(state, {channelId});
}

export const selectChannelMessageIds = makeRecordSelector('channelMessageIds', 'channelId');

/**
 * Deleting a channel's last message leaves an empty list, whereas clearing its history removes the
 * list itself. Both cases give false.
 */
export const selectChannelHasHistory = (state: RootState, props: WithChannelId): boolean =>
  !!selectChannelMessageIds(state, props)?.length;

/**
 * Relies on the reducer keeping the ids oldest first. If the channel has no ids, the lookup runs
 * with an undefined `messageId`.
 */
export const selectChannelOldestMessage = (state: RootState, props: WithChannelId) =>
  selectMessage(state, {messageId: selectChannelMessageIds(state, props)?.[0]});

export const selectChannelNewestMessage = (state: RootState, props: WithChannelId) =>
  selectMessage(state, {messageId: selectChannelMessageIds(state, props)?.at(-1)});

/**
 * The reducer replaces the whole `messages` record when a message arrives in any channel, so the
 * inputs change even if this channel's messages don't.
 */
export const makeSelectChannelMessages = () =>
  createStableSelector(
    [selectChannelMessageIds, selectMessages],
    (ids, messages): Records<Message> =>
      Object.fromEntries(ids?.map(id => [id, messages[id] as Message]) ?? []),
  );

/**
 * Unescapes the body before the search, so that a link written as `?a=1&amp;b=2` is found as
 * `?a=1&b=2`.
 */
export const makeSelectMessageLinks = () =>
  createSelector([selectMessageBody], body => extractUrls({body: xmlUnescape(body ?? '')}));

export const makeSelectMessageLink = () =>
  createSelector([selectMessageBody], body => getPreviewLink({body}));

/** `makeSelectIsAfterCutoff` compares messages with this time. */
const CUTOFF_TIME = Date.UTC(2020, 0);

/**
 * A message that isn't loaded has no timestamp. Parsing the empty string gives NaN, and NaN >
 * CUTOFF_TIME is false. The comparison is strict: 2020-01-01T00:00:00.000Z gives false, and one
 * millisecond later gives true.
 */
export const makeSelectIsAfterCutoff = () => (state: RootState, props: WithMessageId) =>
  Date.parse(selectMessageTimestamp(state, props) ?? '') > CUTOFF_TIME;

export const makeSelectMessageMentionsMap = () =>
  createSelector([selectMessageBody, selectMessageReferences], (body, references) =>
    references?.length ? findMentions(xmlUnescape(body ?? ''), references) : {},
  );

/**
 * Selects the user id or group to which a mention refers. `query` is the mention, such as "@ann".
 */
export function makeSelectMentionByQuery() {
  // Created outside the returned function so that its cache lasts between calls. Inside, each
  // lookup would search the body again.
  const selectMentions = makeSelectMessageMentionsMap();
  return (state: RootState, {messageId, query}: WithMessageId & {query: string}) =>
    getOwn(selectMentions(state, {messageId}), query);
}

export const selectLocalMessages = makeRecordSelector('localMessages', 'channelId');

/**
 * Filtering builds a new object, so the result is cached to keep its identity while the channel's
 * record is unchanged. With {a: sending, b: failed}, the status 'failed' selects {b}. A channel
 * without a record gives undefined.
 */
const createLocalMessagesSelector = (status: LocalMessage['status']) =>
  createSelector(
    [selectLocalMessages],
    localMessages =>
      localMessages &&
      Object.fromEntries(
        Object.entries(localMessages).filter(([, message]) => message.status === status),
      ),
  );

export const selectSendingMessages = createLocalMessagesSelector('sending');
export const selectFailedMessages = createLocalMessagesSelector('failed');

/**
 * Here `messageId` is the id under which the local copy is stored. The result becomes undefined
 * once the message fails or is confirmed.
 */
export const selectSendingMessage = (state: RootState, props: WithChannelId & WithMessageId) =>
  getOwn(selectSendingMessages(state, props), props.messageId);

export const selectMessageDraft = (state: RootState, {channelId}: WithChannelId) =>
  getOwn(state.messageDraft.entities, channelId);
