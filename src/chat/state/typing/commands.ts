import {selectSendComposingData} from '../channels/selectors';
import {makeMemberRecordId, type OfChannel} from '../ids';
import {NamespaceType} from '../namespaces';
import type {ChatCommand} from '../services';
import {attribute, stanza} from '../stanzaText';
import {later} from '../timers';
import * as actions from './actions';

/** Tells a channel that the user is typing. Stopping is told by silence. */
export const sendComposing =
  ({channelId}: OfChannel): ChatCommand =>
  (dispatch, getState, {chatConnection}) => {
    const {from, to, type} = selectSendComposingData(getState(), {channelId});
    if (!from) return;
    chatConnection.enqueue('send', [
      stanza`
        <message${attribute('from', chatConnection.jid)} to='${to}' type='${type}' xmlns='${NamespaceType.Client}'>
          <composing xmlns='${NamespaceType.ChatStates}'/>
        </message>`,
    ]);
    dispatch(actions.sendComposingAction({channelId, from}));
  };

/** In a one-to-one chat the channel and the typist have the same id. */
export const receiveComposing =
  (typist: actions.Typist): ChatCommand =>
  dispatch => {
    const key = `typing ${makeMemberRecordId({channelId: typist.channelId, userId: typist.from})}`;
    dispatch(later(key, actions.COMPOSING_TIMEOUT, actions.timeoutComposingAction(typist)));
    dispatch(actions.receiveComposingAction(typist));
  };
