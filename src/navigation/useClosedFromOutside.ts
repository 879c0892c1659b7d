import {useNavigation} from '@react-navigation/native';
import {useEffect, useEffectEvent} from 'react';
import {currentSession} from '#/core/store/session';

/**
 * Tells a form that its screen goes since a link or a notification leads elsewhere, so that it can
 * keep what was typed. Not when the player goes back, or when the form itself gives way to another.
 */
export function useClosedFromOutside(keep: () => void): void {
  const navigation = useNavigation();
  const keepLatest = useEffectEvent(keep);
  useEffect(() => {
    const session = currentSession();
    let isOwnWish = false;
    // No event tells of it where the params of the navigator around it lead elsewhere.
    const forget = navigation.addListener('beforeRemove', ({data: {action}}) => {
      isOwnWish = action.type === 'GO_BACK' || action.source !== undefined;
    });
    return () => {
      forget();
      if (!isOwnWish && session === currentSession()) keepLatest();
    };
  }, [navigation]);
}
