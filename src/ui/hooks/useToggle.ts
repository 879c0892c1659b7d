import {useState} from 'react';

/** Returns a boolean and functions that toggle it, set it to true and set it to false. */
export function useToggle(initial = false) {
  const [value, setValue] = useState(initial);
  // Create these functions only once, because callers list them in the dependencies of effects.
  const [{toggle, setTrue, setFalse}] = useState(() => ({
    toggle: () => setValue(isOn => !isOn),
    setTrue: () => setValue(true),
    setFalse: () => setValue(false),
  }));
  return [value, toggle, setTrue, setFalse] as const;
}
