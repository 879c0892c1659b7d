import type {RootState} from '#/app/rootReducer';
import {selectIsAdult} from '#/auth/currentUser/account';
import {getPreviewLink} from '#/chat/state/messages/links';
import {isSensitive, selectMessage} from '#/chat/state/messages/selectors';
import type {Message} from '#/chat/state/messages/types';
import {selectMessageReactions} from '#/chat/state/operations/selectors';
import {selectRoomPhase} from '#/chat/state/rooms/selectors';
import {xmlUnescape} from '#/chat/state/xmlTemplate';
import {useAppSelector} from '#/core/store/hooks';
import {selectCanUseEmbeds, selectIsCurrentUserMentioned} from './selectors';

/** `isKnown` is false while the value is missing in the store. */
type KnownValue<T> = {value: T; isKnown: boolean};

/**
 * Returns a value from the store. A reconnect empties the store, so the last known value is
 * returned until the value is loaded again. Otherwise, the row's height would change twice.
 */
function useLastKnownValue<T>(id: string, selectValue: (state: RootState) => KnownValue<T>): T {
  type Selection = KnownValue<T> & {id: string};
  const shouldKeepPrevious = (previous: Selection, next: Selection) =>
    previous.id === next.id && (!next.isKnown || previous.value === next.value);
  return useAppSelector(state => ({id, ...selectValue(state)}), shouldKeepPrevious).value;
}

/** Returns what a message's row shows in addition to the message itself. */
export function useMessage(message: Message) {
  const {id: messageId, upload} = message;
  const previewLink = getPreviewLink(message);
  const canUseEmbeds = useLastKnownValue(messageId, state => {
    const value = previewLink !== undefined && selectCanUseEmbeds(state, message);
    return {value, isKnown: value || selectRoomPhase(state, message) === 'open'};
  });
  const messageReactions = useLastKnownValue(messageId, state => ({
    value: selectMessageReactions(state, {messageId}),
    isKnown: selectMessage(state, {messageId}) !== undefined,
  }));
  const isUploadSensitive = isSensitive(upload);
  return {
    text: xmlUnescape(message.body ?? ''),
    messageLink: canUseEmbeds ? previewLink : undefined,
    messageReactions,
    isUploadSensitive,
    canSeeSensitiveContent: useAppSelector(state => isUploadSensitive && selectIsAdult(state)),
    isCurrentUserMentioned: useAppSelector(state => selectIsCurrentUserMentioned(state, message)),
  };
}
