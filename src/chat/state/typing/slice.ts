/*
 * Keeps a list of typing users for each channel. Sent and received typing notifications add a
 * user; a timeout or a message from that user, whether sent or received, removes the user again. A
 * reconnect empties all lists.
 */
import {
  makeAddToLeafArray,
  makeEmptyObject,
  makeReducer,
  makeRemoveFromLeafArray,
  type Records,
} from '#/core/store/recordStoreHelpers';
import {receiveMessageAction} from '../messages/actions';
import {sendMessageTracker} from '../messages/sendMessageTracker';
import {clearOnReconnect, type WithPayload} from '../sliceHandlers';
import * as actions from './actions';

const getChannelId = ({channelId}: actions.TypingUser) => channelId;
const getUserId = ({from}: actions.TypingUser) => from;
/**
 * Both handlers use the same two getters, so a removal finds the entry that was added.
 */
const addComposing = makeAddToLeafArray(getChannelId, getUserId);
const removeComposing = makeRemoveFromLeafArray(getChannelId, getUserId);

/**
 * Message actions nest the channel and author under `message`, so this unwraps them for
 * `removeComposing`.
 */
const removeAuthor = (
  state: Records<string[]>,
  {payload}: WithPayload<{message: actions.TypingUser}>,
) => removeComposing(state, {payload: payload.message});

/** The ids of the users who are typing in each channel, including the current user. */
export const composing = makeReducer<Records<string[]>>(makeEmptyObject, {
  [actions.sendComposingAction.type]: addComposing,
  [actions.receiveComposingAction.type]: addComposing,
  [actions.timeoutComposingAction.type]: removeComposing,
  [sendMessageTracker.actionTypes.SUCCESS]: removeAuthor,
  [receiveMessageAction.type]: removeAuthor,
  ...clearOnReconnect,
});
