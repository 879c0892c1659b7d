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
 * Restores an unsent post as soon as the editor is empty. This is a post that couldn't be sent, or
 * that was being written when a link closed the editor. Its draft is kept until the user sends the
 * post or deletes the text. Returns a function that must be called when a post is sent.
 */
export function useUnsentPost(
  postId: string | undefined,
  {text, getContent, restore}: Composer,
): () => SendAttempt {
  const store = useStore<RootState>();
  const [newRequestId] = useState(randomId);
  const unsentPost = useAppSelector(state => selectUnsentPost(state, postId));
  const restored = useRef<{id: string; since?: number; isInField: boolean}>(undefined);

  const deleteRestoredDraft = () => {
    if (restored.current) store.dispatch(deleteDraft(getUnsentDraftKey(restored.current.id)));
    restored.current = undefined;
  };
  const restoreOrDelete = useEffectEvent(
    (waitingPost: UnsentPost | undefined, isEmpty: boolean) => {
      if (restored.current) {
        if (!isEmpty) restored.current.isInField = true;
        else if (restored.current.isInField) deleteRestoredDraft();
      } else if (waitingPost && isEmpty) {
        restored.current = {id: waitingPost.requestId, since: waitingPost.since, isInField: false};
        restore(waitingPost);
      }
    },
  );
  const isEmpty = text === '';
  useEffect(() => restoreOrDelete(unsentPost, isEmpty), [unsentPost, isEmpty]);

  const takeFirstSentAt = () => {
    const since = restored.current?.since;
    deleteRestoredDraft();
    return since;
  };
  useSaveDraftOnInterruption(() => {
    if (!text.trim()) return;
    const {id = newRequestId, since} = restored.current ?? {};
    return saveUnsentPost({...getContent(), postId, requestId: id, since});
  });
  return () => {
    const firstSentAt = takeFirstSentAt();
    return firstSentAt
      ? {firstSentAt, isRetry: true}
      : {firstSentAt: selectServerTimeNow(store.getState())};
  };
}
