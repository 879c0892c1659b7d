import {selectSendComposingData} from '../channels/selectors';
import {makeMemberRecordId, type WithChannelId} from '../ids';
import {NamespaceType} from '../namespaces';
import type {ChatThunk} from '../services';
import {dispatchDebounced} from '../timers';
import {stanza, xmlAttribute} from '../xmlTemplate';
import * as actions from './actions';

/**
 * Notifies a channel that the user is typing. No notification is sent when the user stops, so
 * receivers use a timeout.
 */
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

/** Shows that a user is typing, until no notification has arrived for `COMPOSING_TIMEOUT`. */
export const receiveComposing =
  (typingUser: actions.TypingUser): ChatThunk =>
  dispatch => {
    const key = `typing ${makeMemberRecordId({channelId: typingUser.channelId, userId: typingUser.from})}`;
    dispatch(
      dispatchDebounced(key, actions.COMPOSING_TIMEOUT, actions.timeoutComposingAction(typingUser)),
    );
    dispatch(actions.receiveComposingAction(typingUser));
  };
