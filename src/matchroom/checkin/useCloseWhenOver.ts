import {useIsFocused, useNavigation} from '@react-navigation/native';
import {useEffect, useState} from 'react';

/**
 * Closes the screen when the time is up, or when the match is given up: somebody has declined, for
 * example. Once only, and not before it is on top again should something stand above it.
 */
export function useCloseWhenOver(hasRunOut: boolean, isOffered: boolean): void {
  const {goBack} = useNavigation();
  const isFocused = useIsFocused();
  // A match that the player's list doesn't hold yet is not one that has left it.
  const [wasOffered, setWasOffered] = useState(isOffered);
  if (isOffered && !wasOffered) setWasOffered(true);
  const isOver = hasRunOut || (wasOffered && !isOffered);
  useEffect(() => {
    if (isOver && isFocused) goBack();
  }, [isOver, isFocused, goBack]);
}
