import {NavigationContext} from '@react-navigation/native';
import {use, useEffect, useState} from 'react';
import {useStore} from 'react-redux';
import {createAccountLinker} from './createAccountLinker';
import {signInPage} from './signInPage';

/**
 * Returns an account linker whose operation is canceled when the component unmounts. If another
 * screen has opened meanwhile, the sign-in page doesn't open, because it might cover a found match.
 */
export function useAccountLinker() {
  const store = useStore() as Parameters<typeof createAccountLinker>[0];
  // Undefined in a sheet, which closes anyway when a match is found.
  const screen = use(NavigationContext);
  const [linker] = useState(() =>
    createAccountLinker(store, {
      ...signInPage,
      open: async url => (screen?.isFocused() === false ? undefined : signInPage.open(url)),
    }),
  );
  useEffect(() => linker.cancel, [linker]);
  return linker;
}
