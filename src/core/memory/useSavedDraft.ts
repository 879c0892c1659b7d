import {useEffect, useState} from 'react';
import {useStore} from 'react-redux';
import type {RootState} from '#/app/rootReducer';
import {type DraftKey, type Drafts, deleteDraft, selectDraft} from './drafts';

/**
 * Returns the saved draft of a form and then deletes the draft. The form is empty next time, unless
 * `useSaveDraftOnInterruption` saves another draft.
 */
export function useSavedDraft<F extends DraftKey>(form: F): Drafts[F] | undefined {
  const store = useStore<RootState>();
  const [draft] = useState(() => selectDraft(store.getState(), form));
  useEffect(() => void store.dispatch(deleteDraft(form)), [store, form]);
  return draft;
}
