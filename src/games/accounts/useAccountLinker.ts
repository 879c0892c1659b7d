import {useEffect, useState} from 'react';
import {useStore} from 'react-redux';
import {createAccountLinker} from './createAccountLinker';

/** Returns an account linker whose operation is canceled when the component unmounts. */
export function useAccountLinker() {
  const store = useStore() as Parameters<typeof createAccountLinker>[0];
  const [linker] = useState(() => createAccountLinker(store));
  useEffect(() => linker.cancel, [linker]);
  return linker;
}
