import {useEffect, useState} from 'react';
import {useStore} from 'react-redux';
import type {RootState} from '#/app/rootReducer';
import {type Drafts, type Form, forgetDraft, selectDraft} from './drafts';

/** What was kept of a form. It is handed back once: who then goes back by themselves begins anew. */
export function useKeptDraft<F extends Form>(form: F): Drafts[F] | undefined {
  const store = useStore<RootState>();
  const [draft] = useState(() => selectDraft(store.getState(), form));
  useEffect(() => void store.dispatch(forgetDraft(form)), [store, form]);
  return draft;
}
