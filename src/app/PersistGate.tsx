import {type ReactNode, useEffect, useState} from 'react';
import type {Persistor} from '#/core/store/persistence';

/** Draws its children once the stored slices are back, so that no view sees them change. */
export function PersistGate({persistor, children}: {persistor: Persistor; children: ReactNode}) {
  const [isRestored, setIsRestored] = useState(false);
  useEffect(() => {
    void persistor.restored.then(() => setIsRestored(true));
  }, [persistor]);
  return isRestored ? children : null;
}
