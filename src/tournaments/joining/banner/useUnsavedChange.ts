import {useState} from 'react';

/**
 * Stores the user's unsaved change to a saved value. Pass a `version` that differs whenever the
 * saved value differs. When the version changes, the unsaved change is discarded, unless it is
 * being saved. In that case, it is kept, because the request could still fail.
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
