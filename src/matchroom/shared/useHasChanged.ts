import {useState} from 'react';

/** Whether a value has changed since the component first knew it. */
export function useHasChanged(value: string | undefined): boolean {
  const [known, setKnown] = useState({value, hasChanged: false});
  if (value !== undefined && value !== known.value)
    setKnown({value, hasChanged: known.value !== undefined});
  return known.hasChanged;
}
