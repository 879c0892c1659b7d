import {type ReactNode, useEffect, useState} from 'react';
import type {Persistor} from '#/core/store/persistence';

/**
 * Renders its children only after the saved parts of the store have been loaded from the phone's
 * storage. Otherwise the children would briefly show the store's initial state.
 */
export function PersistGate({persistor, children}: {persistor: Persistor; children: ReactNode}) {
  const [isRestored, setIsRestored] = useState(false);
  useEffect(() => {
    void persistor.restored.then(() => setIsRestored(true));
  }, [persistor]);
  return isRestored ? children : null;
}
