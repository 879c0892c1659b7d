import {useState} from 'react';

/**
 * What somebody has changed in a stored thing. It is dropped when `version` changes, but not during
 * a save: one that fails must leave what was chosen.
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
