import {type ReactNode, useEffect, useState} from 'react';
import type {Persistor} from '#/core/store/persistence';

/**
 * Renders its children when the stored slices are restored. Earlier, they would show initial state.
 */
export function PersistGate({persistor, children}: {persistor: Persistor; children: ReactNode}) {
  const [isRestored, setIsRestored] = useState(false);
  useEffect(() => {
    void persistor.restored.then(() => setIsRestored(true));
  }, [persistor]);
  return isRestored ? children : null;
}
