import {type RefObject, useEffect, useEffectEvent, useRef, useState} from 'react';
import {useStore} from 'react-redux';
import {useThrottledCallback} from 'use-debounce';
import type {RootState} from '#/app/rootReducer';
import {selectCurrentUserId} from '#/auth/currentUser/account';
import type {WithChannelId} from '#/chat/state/ids';
import {selectMessageDraft} from '#/chat/state/messages/selectors';
import {saveMessageDraft, sendMessage} from '#/chat/state/messages/thunks';
import {COMPOSING_TIMEOUT} from '#/chat/state/typing/actions';
import {sendComposing} from '#/chat/state/typing/thunks';
import {openFormReaders} from '#/core/memory/drafts';
import {useAppDispatch, useAppSelector} from '#/core/store/hooks';
import {useAfterAutocorrection} from '#/ui/composer/useAfterAutocorrection';
import {useComposerInput} from '#/ui/composer/useComposerInput';
import {findBestMention} from './mentionOptions';

/**
 * The draft is saved when the user hasn't typed for this long, because the system can close the app
 * at any time.
 */
const SAVE_DRAFT_DELAY_MS = 1000;

export const BODY_LENGTH_LIMIT = 2000;

/** Manages the text of a channel's composer, including its draft and typing notifications. */
export function useMessageEditor({channelId}: WithChannelId) {
  const dispatch = useAppDispatch();
  const draft = useAppSelector(state => selectMessageDraft(state, {channelId})) ?? '';
  const input = useComposerInput(false, draft, BODY_LENGTH_LIMIT);
  const {value} = input.autocompleteState;
  /** Whether `value` was sent. The composer can close before its text is cleared. */
  const isSentRef = useRef(false);
  useSyncedDraft({channelId, draft, value, isSentRef, onChangeText: input.onChangeText});

  // Send at most one typing notification in ten seconds, and none after the message was sent.
  const isTyping = useRef(false);
  const notifyTyping = useThrottledCallback(() => {
    if (isTyping.current) dispatch(sendComposing({channelId}));
  }, COMPOSING_TIMEOUT);
  useEffect(() => notifyTyping.cancel, [notifyTyping]);

  const {getState} = useStore<RootState>();
  const isEmpty = value.trim() === '';
  const send = useAfterAutocorrection(() => {
    if (isEmpty) return;
    isTyping.current = false;
    isSentRef.current = true;
    dispatch(sendMessage({channelId, body: value}));
    input.resetInput();
  });
  return {
    ...input,
    isEmpty,
    send,
    onInput(text: string) {
      isTyping.current = true;
      notifyTyping();
      input.onChangeText(text);
    },
    /**
     * Replaces an incomplete mention at the cursor by its best match. Returns whether there was one.
     */
    completeMention(): boolean {
      const userId = selectCurrentUserId(getState()) ?? '';
      // Search now, because the visible suggestions can belong to an earlier word.
      const mention = findBestMention(getState(), {query: input.wordToComplete, channelId, userId});
      if (mention) input.replaceWord(mention.value);
      return Boolean(mention);
    },
  };
}

interface DraftOptions extends WithChannelId {
  draft: string;
  value: string;
  isSentRef: RefObject<boolean>;
  onChangeText: (text: string) => void;
}

function useSyncedDraft({channelId, draft, value, isSentRef, onChangeText}: DraftOptions): void {
  const dispatch = useAppDispatch();
  // Save the draft for the user who typed it, because the composer might close after this user has
  // signed out.
  const [userId] = useState(useAppSelector(selectCurrentUserId));
  const lastSavedDraft = useRef(draft);

  const saveDraft = useEffectEvent(() => {
    const newDraft = isSentRef.current ? '' : value;
    if (!userId || newDraft === lastSavedDraft.current) return;
    lastSavedDraft.current = newDraft;
    dispatch(saveMessageDraft({channelId, userId, draft: newDraft}));
  });
  useEffect(() => {
    isSentRef.current = false;
    // Save an empty text at once, because the draft of a sent message must not reappear.
    const timer = setTimeout(saveDraft, value ? SAVE_DRAFT_DELAY_MS : 0);
    return () => clearTimeout(timer);
  }, [value, isSentRef]);
  useEffect(() => {
    // The system can close the app in the background, and a browser can reload it at any time. This
    // function returns no draft, because it has already saved the text in the slice of chat drafts.
    const saveWithOpenForms = () => {
      saveDraft();
      return undefined;
    };
    openFormReaders.add(saveWithOpenForms);
    return () => {
      openFormReaders.delete(saveWithOpenForms);
      saveDraft();
    };
  }, []);

  // Update the text when another composer of this channel changes the draft, such as one in a
  // drawer. Keep text that isn't saved yet, because a draft from the phone's storage can arrive while
  // the user is typing.
  const showDraft = useEffectEvent((newDraft: string) => {
    const {current: lastDraft} = lastSavedDraft;
    if (newDraft === lastDraft || value !== lastDraft) return;
    lastSavedDraft.current = newDraft;
    onChangeText(newDraft);
  });
  useEffect(() => showDraft(draft), [draft]);
}
