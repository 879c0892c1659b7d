import {useState} from 'react';

/**
 * What somebody has changed in a stored thing. It is dropped when `version` changes, but not during
 * a save: one that fails must leave what was chosen.
 */
export function useUnsavedChange<T>(version: string, isSaving: boolean) {
  const [draft, setDraft] = useState<T>();
  const [seen, setSeen] = useState(version);
  if (seen !== version) {
    setSeen(version);
    if (!isSaving) setDraft(undefined);
  }
  return [draft, setDraft] as const;
}
