import type {ReactNode} from 'react';
import {useScreenReaderAnnouncement} from '#/ui/hooks/useScreenReaderAnnouncement';
import Panel from './Panel';

type Props = {
  title: ReactNode;
  subtitle?: ReactNode;
  /** A new value announces the same error again, for example after another attempt. */
  repeatKey?: unknown;
};

/** Shows why an action has just failed, and announces this to screen reader users. */
export function ErrorPanel({title, subtitle, repeatKey}: Props) {
  const panel = <Panel variant="error" title={title} subtitle={subtitle} />;
  useScreenReaderAnnouncement(panel, repeatKey);
  return panel;
}
