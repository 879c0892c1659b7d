import {useState} from 'react';
import {useGoBackWhen} from '#/ui/header/useGoBack';

/**
 * Closes the screen when the time is up, or when the match is given up: somebody has declined, for
 * example.
 */
export function useGoBackWhenCheckinEnds(hasExpired: boolean, isMatchAvailable: boolean): void {
  // A match that the player's list doesn't hold yet is not one that has left it.
  const [wasMatchAvailable, setWasMatchAvailable] = useState(isMatchAvailable);
  if (isMatchAvailable && !wasMatchAvailable) setWasMatchAvailable(true);
  useGoBackWhen(hasExpired || (wasMatchAvailable && !isMatchAvailable));
}
