import type {ReactNode} from 'react';
import {ConnectionWarning} from './ConnectionWarning';

interface Props {
  useConnectionWarning?: boolean;
  children: ReactNode;
}

/**
 * Shows its children. With `useConnectionWarning`, a warning covers their top while the device is
 * offline.
 */
export const Screen = ({useConnectionWarning = false, children}: Props) => (
  <>
    {children}
    {useConnectionWarning && <ConnectionWarning />}
  </>
);
