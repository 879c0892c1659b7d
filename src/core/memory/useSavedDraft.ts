import {useEffect, useState} from 'react';
import {useStore} from 'react-redux';
import type {RootState} from '#/app/rootReducer';
import {type DraftKey, type Drafts, deleteDraft, selectDraft} from './drafts';

/** What was kept of a form. It is handed back once: who then goes back by themselves begins anew. */
export function useSavedDraft<F extends DraftKey>(form: F): Drafts[F] | undefined {
  const store = useStore<RootState>();
  const [draft] = useState(() => selectDraft(store.getState(), form));
  useEffect(() => void store.dispatch(deleteDraft(form)), [store, form]);
  return draft;
}
