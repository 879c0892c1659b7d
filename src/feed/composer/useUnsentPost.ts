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
 * The draft whose text was put back into the editor. The status is "restoring" until the next
 * render. Until then, the editor is still empty, but this doesn't mean that the user has deleted
 * the text.
 */
interface RestoredDraft {
  requestId: string;
  /** When the post was first sent, or undefined if it was never sent. */
  firstSentAt?: number;
  status: 'restoring' | 'restored';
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
  const restoredDraft = useRef<RestoredDraft>(undefined);

  const deleteRestoredDraft = () => {
    const draft = restoredDraft.current;
    if (draft) store.dispatch(deleteDraft(getUnsentDraftKey(draft.requestId)));
    restoredDraft.current = undefined;
  };
  const restoreDraft = (draft: UnsentPost) => {
    const {requestId, since: firstSentAt} = draft;
    restoredDraft.current = {requestId, firstSentAt, status: 'restoring'};
    restore(draft);
  };
  const handleChange = useEffectEvent((nextDraft: UnsentPost | undefined, isEmpty: boolean) => {
    const draft = restoredDraft.current;
    if (!draft) {
      if (nextDraft && isEmpty) restoreDraft(nextDraft);
    } else if (!isEmpty) {
      draft.status = 'restored';
    } else if (draft.status === 'restored') {
      // The user has deleted the text.
      deleteRestoredDraft();
    }
  });
  const isEmpty = text === '';
  useEffect(() => handleChange(unsentPost, isEmpty), [unsentPost, isEmpty]);

  useSaveDraftOnInterruption(() => {
    if (!text.trim()) return;
    const {requestId = newRequestId, firstSentAt} = restoredDraft.current ?? {};
    return saveUnsentPost({...getContent(), postId, requestId, since: firstSentAt});
  });
  return () => {
    const firstSentAt = restoredDraft.current?.firstSentAt;
    deleteRestoredDraft();
    return firstSentAt
      ? {firstSentAt, isRetry: true}
      : {firstSentAt: selectServerTimeNow(store.getState())};
  };
}
