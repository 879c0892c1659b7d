import {useEffect, useState} from 'react';
import {useStore} from 'react-redux';
import {createLinker} from './linker';

/** What the view has begun is given up when it goes. */
export function useLinker() {
  const store = useStore() as Parameters<typeof createLinker>[0];
  const [linker] = useState(() => createLinker(store));
  useEffect(() => linker.giveUp, [linker]);
  return linker;
}
