import {useEffect, useRef, useState} from 'react';
import {useStore} from 'react-redux';
import type {RootState} from '#/app/rootReducer';
import {
  type DraftKey,
  type Drafts,
  deleteDraft,
  saveDraft,
  selectDraft,
} from '#/core/memory/drafts';
import {type DraftOptions, useSaveDraftOnInterruption} from './useSaveDraftOnInterruption';

/**
 * Like `useState`, but for the contents of a form, which are restored after an interruption (see
 * `useSaveDraftOnInterruption`). Without restored contents, the draft is undefined until the player
 * changes something.
 *
 * Call the third function when the form has been submitted, even if it was closed in the meantime.
 * Otherwise, the contents would appear again when the player next opens the form.
 */
export function useDraft<F extends DraftKey>(form: F, options?: DraftOptions) {
  const store = useStore<RootState>();
  const [draft, setDraft] = useState<Drafts[F] | undefined>(() =>
    selectDraft(store.getState(), form),
  );
  // The draft is now in the form. Delete the saved copy, so that the form is empty next time if the
  // player closes it.
  useEffect(() => void store.dispatch(deleteDraft(form)), [store, form]);

  const isFinished = useRef(false);
  useSaveDraftOnInterruption(() => {
    const hasContent = draft && Object.values(draft).some(Boolean);
    return hasContent && !isFinished.current ? saveDraft(form, draft) : undefined;
  }, options);
  const finishDraft = () => {
    isFinished.current = true;
    // If the form was reopened in the meantime, the saved draft can be newer than the submitted one.
    if (draft) store.dispatch(deleteDraft(form, draft));
  };
  return [draft, setDraft, finishDraft] as const;
}
