import {type RouteProp, useRoute} from '@react-navigation/native';
import {useEffect} from 'react';
import {Keyboard} from 'react-native';
import {selectCurrentUserId} from '#/auth/currentUser/account';
import {useAppSelector} from '#/core/store/hooks';
import type {RouteParams} from '#/shell/routes/params';
import {FoundMatch} from './FoundMatch';

/** Asks the player to take part in what has been found. */
export function MatchCheckin() {
  const {matchId} = useRoute<RouteProp<RouteParams, 'MatchCheckin'>>().params ?? {};
  const userId = useAppSelector(selectCurrentUserId);
  useEffect(Keyboard.dismiss, []);
  if (!userId || !matchId) return null;
  return <FoundMatch key={matchId} matchId={matchId} userId={userId} />;
}
