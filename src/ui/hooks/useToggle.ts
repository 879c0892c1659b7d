import {useState} from 'react';

/** A flag with the functions that flip, set and clear it. These never change. */
export function useToggle(initial = false) {
  const [value, setValue] = useState(initial);
  // Held as state, for callers list them among the inputs of their effects.
  const [{toggle, setTrue, setFalse}] = useState(() => ({
    toggle: () => setValue(isOn => !isOn),
    setTrue: () => setValue(true),
    setFalse: () => setValue(false),
  }));
  return [value, toggle, setTrue, setFalse] as const;
}
