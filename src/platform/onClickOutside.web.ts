import type {View} from 'react-native';
import {isDesktop} from './desktop';

export function onClickOutside(view: View | null, listener: () => void): () => void {
  if (!isDesktop) return () => undefined;
  const element = view as unknown as HTMLElement | null;
  const handleClick = ({target}: MouseEvent) => {
    if (!element?.contains(target as Node)) listener();
  };
  // Listen in the capture phase, because buttons stop the propagation of their clicks.
  window.addEventListener('click', handleClick, true);
  return () => window.removeEventListener('click', handleClick, true);
}
