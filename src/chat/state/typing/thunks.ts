import {selectSendComposingData} from '../channels/selectors';
import {makeMemberRecordId, type WithChannelId} from '../ids';
import {NamespaceType} from '../namespaces';
import type {ChatThunk} from '../services';
import {dispatchDebounced} from '../timers';
import {stanza, xmlAttribute} from '../xmlTemplate';
import * as actions from './actions';

/** Tells a channel that the user is typing. Stopping is told by silence. */
export const sendComposing =
  ({channelId}: WithChannelId): ChatThunk =>
  (dispatch, getState, {chatConnection}) => {
    const {from, to, type} = selectSendComposingData(getState(), {channelId});
    if (!from) return;
    chatConnection.enqueue('send', [
      stanza`
        <message${xmlAttribute('from', chatConnection.jid)} to='${to}' type='${type}' xmlns='${NamespaceType.Client}'>
          <composing xmlns='${NamespaceType.ChatStates}'/>
        </message>`,
    ]);
    dispatch(actions.sendComposingAction({channelId, from}));
  };

/** In a one-to-one chat the channel and the typist have the same id. */
export const receiveComposing =
  (typingUser: actions.TypingUser): ChatThunk =>
  dispatch => {
    const key = `typing ${makeMemberRecordId({channelId: typingUser.channelId, userId: typingUser.from})}`;
    dispatch(
      dispatchDebounced(key, actions.COMPOSING_TIMEOUT, actions.timeoutComposingAction(typingUser)),
    );
    dispatch(actions.receiveComposingAction(typingUser));
  };
