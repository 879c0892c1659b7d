import {useState} from 'react';

/**
 * Stores the user's unsaved change of a saved value. The change is discarded when `version`
 * changes, except during a save, because a failed save must not lose the change.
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
