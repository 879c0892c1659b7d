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
  /** What would be sent now. */
  getContent: () => Omit<UnsentPost, 'requestId'>;
  restore: (unsent: UnsentPost) => void;
}

/**
 * Hands a composer back what could not be sent, or was being written when a link closed it, as soon
 * as its field is empty. It is kept, also over visits, until it is sent again or wiped out. Gives the
 * function to call on sending.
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
