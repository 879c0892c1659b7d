import type {ReactNode} from 'react';
import {ConnectionWarning} from './ConnectionWarning';

interface Props {
  useConnectionWarning?: boolean;
  children: ReactNode;
}

/** Shows the children, and above them the warning about a lost connection. */
export const Screen = ({useConnectionWarning = false, children}: Props) => (
  <>
    {children}
    {useConnectionWarning && <ConnectionWarning />}
  </>
);
