import {useState} from 'react';
import {useGoBackWhen} from '#/ui/header/useGoBack';

/**
 * Closes the screen when the time is up or the match is no longer available, for example because a
 * player has declined.
 */
export function useGoBackWhenCheckinEnds(hasExpired: boolean, isMatchAvailable: boolean): void {
  // Don't close the screen before the match has appeared in the player's list.
  const [wasMatchAvailable, setWasMatchAvailable] = useState(isMatchAvailable);
  if (isMatchAvailable && !wasMatchAvailable) setWasMatchAvailable(true);
  useGoBackWhen(hasExpired || (wasMatchAvailable && !isMatchAvailable));
}
