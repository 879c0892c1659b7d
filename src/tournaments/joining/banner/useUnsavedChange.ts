import {useState} from 'react';

/**
 * Stores the user's unsaved change of a saved value. When the saved value changes, `version` must
 * change too, and the unsaved change is then discarded. It is kept while it is being saved, because
 * the request could still fail.
 */
export function useUnsavedChange<T>(version: string, isSaving: boolean) {
  const [change, setChange] = useState<T>();
  const [lastVersion, setLastVersion] = useState(version);
  if (lastVersion !== version) {
    setLastVersion(version);
    if (!isSaving) setChange(undefined);
  }
  return [change, setChange] as const;
}
