import type {ReactNode} from 'react';
import {ConnectionWarning} from './ConnectionWarning';

interface Props {
  useConnectionWarning?: boolean;
  children: ReactNode;
}

/** Lays the warning of a lost connection over whatever the app shows. */
export const Screen = ({useConnectionWarning = false, children}: Props) => (
  <>
    {children}
    {useConnectionWarning && <ConnectionWarning />}
  </>
);
