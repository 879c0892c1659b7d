import {useState} from 'react';
import {useGoBackWhen} from '#/ui/header/useGoBack';

/**
 * Closes the screen when the time is up, or when the match is given up: somebody has declined, for
 * example.
 */
export function useCloseWhenOver(hasRunOut: boolean, isOffered: boolean): void {
  // A match that the player's list doesn't hold yet is not one that has left it.
  const [wasOffered, setWasOffered] = useState(isOffered);
  if (isOffered && !wasOffered) setWasOffered(true);
  useGoBackWhen(hasRunOut || (wasOffered && !isOffered));
}
