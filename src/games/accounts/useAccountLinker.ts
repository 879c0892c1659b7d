import {useEffect, useState} from 'react';
import {useStore} from 'react-redux';
import {createAccountLinker} from './createAccountLinker';

/** What the view has begun is given up when it goes. */
export function useAccountLinker() {
  const store = useStore() as Parameters<typeof createAccountLinker>[0];
  const [linker] = useState(() => createAccountLinker(store));
  useEffect(() => linker.cancel, [linker]);
  return linker;
}
