import type {RootState} from '#/app/rootReducer';
import {selectIsAdult} from '#/auth/currentUser/account';
import {linkOf} from '#/chat/state/messages/links';
import {isSensitive, selectMessage} from '#/chat/state/messages/selectors';
import type {Message} from '#/chat/state/messages/types';
import {selectMessageReactions} from '#/chat/state/operations/selectors';
import {selectRoomPhase} from '#/chat/state/rooms/selectors';
import {xmlUnescape} from '#/chat/state/xmlTemplate';
import {useAppSelector} from '#/core/store/hooks';
import {selectCanUseEmbeds, selectIsCurrentUserMentioned} from './selectors';

type Reading<T> = {value: T; isKnown: boolean};

/** After a reconnection the store knows nothing for a moment. A row keeps its height through it. */
function useLastKnown<T>(id: string, read: (state: RootState) => Reading<T>): T {
  return useAppSelector(
    state => ({id, ...read(state)}),
    (held, next) => held.id === next.id && (!next.isKnown || held.value === next.value),
  ).value;
}

/** What the row of a stored message shows beside the record itself. */
export function useMessage(message: Message) {
  const {id: messageId, upload} = message;
  const link = linkOf(message);
  const canUseEmbeds = useLastKnown(messageId, state => {
    const value = link !== undefined && selectCanUseEmbeds(state, message);
    return {value, isKnown: value || selectRoomPhase(state, message) === 'open'};
  });
  const messageReactions = useLastKnown(messageId, state => ({
    value: selectMessageReactions(state, {messageId}),
    isKnown: selectMessage(state, {messageId}) !== undefined,
  }));
  const isUploadSensitive = isSensitive(upload);
  return {
    text: xmlUnescape(message.body ?? ''),
    messageLink: canUseEmbeds ? link : undefined,
    messageReactions,
    isUploadSensitive,
    canSeeSensitiveContent: useAppSelector(state => isUploadSensitive && selectIsAdult(state)),
    isCurrentUserMentioned: useAppSelector(state => selectIsCurrentUserMentioned(state, message)),
  };
}
