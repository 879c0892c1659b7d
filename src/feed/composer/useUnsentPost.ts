import {useEffect, useEffectEvent, useRef, useState} from 'react';
import {useStore} from 'react-redux';
import type {RootState} from '#/app/rootReducer';
import {deleteDraft} from '#/core/memory/drafts';
import {useAppSelector} from '#/core/store/hooks';
import {selectServerTimeNow} from '#/core/time/serverTime';
import type {SendAttempt} from '#/feed/data/sendPost';
import {
  getUnsentDraftKey,
  saveUnsentPost,
  selectUnsentPost,
  type UnsentPost,
} from '#/feed/data/unsentPosts';
import {useSaveDraftOnInterruption} from '#/navigation/useSaveDraftOnInterruption';
import {randomId} from '#/platform/random';

interface Composer {
  text: string;
  /** Returns the current content of the editor. */
  getContent: () => Omit<UnsentPost, 'requestId'>;
  restore: (unsent: UnsentPost) => void;
}

/**
 * Puts an unsent post back into the editor as soon as the editor is empty. A post is unsent if
 * sending it failed, or if the editor was closed by something other than the user, such as a
 * notification. The draft is kept until the user sends the post or deletes the text. Returns a
 * function that creates the `SendAttempt` when the user sends a post.
 */
export function useUnsentPost(
  postId: string | undefined,
  {text, getContent, restore}: Composer,
): () => SendAttempt {
  const store = useStore<RootState>();
  const [newRequestId] = useState(randomId);
  const unsentPost = useAppSelector(state => selectUnsentPost(state, postId));
  /** The draft whose text was put back into the editor. */
  const restoredDraft = useRef<UnsentPost>(undefined);

  const deleteRestoredDraft = () => {
    const draft = restoredDraft.current;
    if (draft) store.dispatch(deleteDraft(getUnsentDraftKey(draft.requestId)));
    restoredDraft.current = undefined;
  };
  const isEmpty = text === '';
  /** Whether the text was sent. The composer can close before its text is cleared. */
  const isSent = useRef(false);
  const handleDeletedText = useEffectEvent(() => {
    isSent.current = false;
    deleteRestoredDraft();
  });
  useEffect(() => {
    if (isEmpty) handleDeletedText();
  }, [isEmpty]);

  const restoreNextDraft = useEffectEvent(() => {
    // Read the current state, because the effect above might just have deleted `unsentPost`.
    const draft = selectUnsentPost(store.getState(), postId);
    if (!draft || restoredDraft.current) return;
    restoredDraft.current = draft;
    restore(draft);
  });
  useEffect(() => {
    if (isEmpty && unsentPost) restoreNextDraft();
  }, [isEmpty, unsentPost]);

  useSaveDraftOnInterruption(() => {
    if (!text.trim() || isSent.current) return;
    const {requestId = newRequestId, since} = restoredDraft.current ?? {};
    return saveUnsentPost({...getContent(), postId, requestId, since});
  });
  return () => {
    isSent.current = true;
    const firstSentAt = restoredDraft.current?.since;
    deleteRestoredDraft();
    return firstSentAt
      ? {firstSentAt, isRetry: true}
      : {firstSentAt: selectServerTimeNow(store.getState())};
  };
}
