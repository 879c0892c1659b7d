import {
  makeAddToLeafArray,
  makeEmptyObject,
  makeReducer,
  makeRemoveFromLeafArray,
  type Records,
} from '#/core/store/recordStoreHelpers';
import {receiveMessageAction} from '../messages/actions';
import {sendMessageTracker} from '../messages/tracker';
import {clearOnReconnect, type WithPayload} from '../sliceHandlers';
import * as actions from './actions';

const channelOf = ({channelId}: actions.Typist) => channelId;
const userOf = ({from}: actions.Typist) => from;
const addComposing = makeAddToLeafArray(channelOf, userOf);
const removeComposing = makeRemoveFromLeafArray(channelOf, userOf);

const removeAuthor = (
  state: Records<string[]>,
  {payload}: WithPayload<{message: actions.Typist}>,
) => removeComposing(state, {payload: payload.message});

/** Who is typing in each channel, the user included. */
export const composing = makeReducer<Records<string[]>>(makeEmptyObject, {
  [actions.sendComposingAction.type]: addComposing,
  [actions.receiveComposingAction.type]: addComposing,
  [actions.timeoutComposingAction.type]: removeComposing,
  [sendMessageTracker.actionTypes.SUCCESS]: removeAuthor,
  [receiveMessageAction.type]: removeAuthor,
  ...clearOnReconnect,
});
