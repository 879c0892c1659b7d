/*
 * Decides whether a tap on a message opens the action sheet, and what the sheet offers. A row
 * passes its message to selectMessage, which checks the store and then keeps the message as the
 * selection that the sheet renders. The `status` property, which only local messages have, chooses
 * between the actions for failed messages and those for stored ones. Each action starts its work
 * and closes the sheet without waiting for the outcome.
 */
import {useState} from 'react';
import {useIntl} from 'react-intl';
import {selectIsGroupChat} from '#/chat/state/channels/selectors';
import type {WithChannelId} from '#/chat/state/ids';
import {localMessageDeleteAction} from '#/chat/state/messages/actions';
import {selectFailedMessages} from '#/chat/state/messages/selectors';
import {resendMessage} from '#/chat/state/messages/thunks';
import type {LocalMessage, Message} from '#/chat/state/messages/types';
import {deleteReq} from '#/chat/state/operations/trackers';
import type {ChatThunk} from '#/chat/state/services';
import {xmlUnescape} from '#/chat/state/xmlTemplate';
import logger from '#/core/log/logger';
import {useAppDispatch, useAppSelector} from '#/core/store/hooks';
import {sharedMessages} from '#/l10n/sharedMessages';
import {clipboard} from '#/platform/clipboard';
import {useToast} from '#/ui/feedback/useToast';
import ActionSheet, {Action} from '#/ui/sheets/ActionSheet';
import {themeProps} from '#/ui/theme/styled';
import {alert} from '#/ui/theme/tokens';
import {selectCanDeleteMessage} from './selectors';

export type SelectMessage = (message: Message | LocalMessage) => void;

/** Whether there are actions for a message. A picture that the user can't delete has none. */
const hasActions =
  (message: Message | LocalMessage): ChatThunk<boolean> =>
  (_dispatch, getState) =>
    'status' in message || Boolean(message.body) || selectCanDeleteMessage(getState(), message);

/** Whether the user can delete a message that the server has stored. */
const canDeleteStored =
  (message: Message | LocalMessage): ChatThunk<boolean> =>
  (_dispatch, getState) =>
    !('status' in message) && selectCanDeleteMessage(getState(), message);

/**
 * Provides a single action sheet for the whole list. A sheet inside a row would disappear when the
 * list recycles the row.
 */
export function useMessageActions(isTapMisplaced: () => boolean) {
  const [selection, setSelection] = useState<{message?: Message | LocalMessage; isOpen: boolean}>({
    isOpen: false,
  });
  const dispatch = useAppDispatch();
  // Dispatching the two checks returns their booleans from the state at the moment of the tap, so
  // this hook needn't subscribe to the store. A misplaced tap on a text that the user can't delete
  // still opens the sheet, because copying the wrong text does no harm.
  const selectMessage: SelectMessage = message => {
    // The sheet doesn't name the message, so the user might delete the wrong one.
    if (isTapMisplaced() && dispatch(canDeleteStored(message))) return;
    if (dispatch(hasActions(message))) setSelection({message, isOpen: true});
  };
  // Keeps the message, so the sheet stays mounted with its content while isVisible turns false.
  // Clearing it would remove the sheet at once.
  const close = () => setSelection(current => ({...current, isOpen: false}));
  const {message, isOpen} = selection;
  const actionSheet = message && (
    <ActionSheet isVisible={isOpen} onClose={close}>
      {'status' in message ? (
        <FailedMessageActions channelId={message.channelId} close={close} />
      ) : (
        <StoredMessageActions message={message} close={close} />
      )}
    </ActionSheet>
  );
  return {selectMessage, actionSheet};
}

function StoredMessageActions({message, close}: {message: Message; close: () => void}) {
  const {formatMessage} = useIntl();
  const dispatch = useAppDispatch();
  const toast = useToast();
  // Selected again here, so the delete action disappears if the permission is lost while the sheet
  // is open.
  const canDelete = useAppSelector(state => selectCanDeleteMessage(state, message));
  const isGroupChat = useAppSelector(state => selectIsGroupChat(state, message));

  const copy = () => {
    const title = formatMessage(sharedMessages.copiedToYourClipboard);
    // The toast waits until the clipboard has accepted the text. If that fails, the error is only
    // logged and no toast appears.
    clipboard
      .setText(xmlUnescape(message.body ?? ''))
      .then(() => toast.open({title, position: 'top'}), logger.warn);
    close();
  };
  const remove = () => {
    // Only requests the deletion. Nothing here removes the row.
    dispatch(deleteReq({messageId: message.id, isGroupChat}));
    close();
  };
  // hasActions opened the sheet because there was a text to copy or a right to delete, so the
  // close button is alone only if that right has been lost since.
  return (
    <>
      {message.body ? <Action text={formatMessage(sharedMessages.copy)} onPress={copy} /> : null}
      {canDelete && (
        <Action
          text={formatMessage(sharedMessages.delete)}
          color={alert.enabled(themeProps)}
          onPress={remove}
        />
      )}
      <Action variant="button" text={formatMessage(sharedMessages.close)} onPress={close} />
    </>
  );
}

/** Each action applies to all failed messages of the channel, because they are shown together. */
function FailedMessageActions({channelId, close}: WithChannelId & {close: () => void}) {
  const {formatMessage} = useIntl();
  const dispatch = useAppDispatch();
  const failedMessages = useAppSelector(state => selectFailedMessages(state, {channelId}));
  // Covers the failed messages of the latest render, not just the tapped one: with three of them,
  // retry dispatches resendMessage three times. Object.values copies them into an array first, so
  // deleting messages during the loop doesn't skip any.
  const runForAll = (action: (message: LocalMessage) => void) => () => {
    for (const message of Object.values(failedMessages ?? {})) action(message);
    close();
  };
  return (
    <>
      <Action
        text={formatMessage(sharedMessages.retry)}
        onPress={runForAll(message => dispatch(resendMessage(message)))}
      />
      <Action
        text={formatMessage(sharedMessages.deleteMessage)}
        onPress={runForAll(({id}) => dispatch(localMessageDeleteAction({channelId, id})))}
      />
    </>
  );
}
