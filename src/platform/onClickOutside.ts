import type {View} from 'react-native';

/**
 * Calls the listener whenever a mouse clicks outside of the view. Does nothing on phones, where a tap
 * beside an open list shouldn't close the list.
 */
export function onClickOutside(_view: View | null, _listener: () => void): () => void {
  return () => undefined;
}
