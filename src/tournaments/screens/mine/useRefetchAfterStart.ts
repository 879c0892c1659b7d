import {useNavigation} from '@react-navigation/native';
import {useEffect, useEffectEvent} from 'react';
import {useStore} from 'react-redux';
import type {RootState} from '#/app/rootReducer';
import {REFETCH_AFTER_CHANGE} from '#/core/requests/types';
import {selectServerTimeNow} from '#/core/time/serverTime';
import {IN_MILLISECONDS} from '#/core/time/units';
import {getMacroStatus} from '#/tournaments/data/championship/macroStatus';
import type {LoadingState} from '#/ui/async/loadingState';

interface ListedTournament {
  /** In epoch milliseconds, by the server's clock. */
  startTime?: number;
  status?: string;
}

/**
 * How many minutes after the start of a tournament its list is refetched. Most tournaments have
 * their new status at once. The other times are for tournaments that start late.
 */
const REFETCH_MINUTES = [0, 1, 5];

/**
 * Refetches a list of tournaments within a minute after one of them should have started, because no
 * event reports the new status to lists.
 */
export function useRefetchAfterStart(
  request: LoadingState,
  tournaments: readonly ListedTournament[],
): void {
  const navigation = useNavigation();
  const {getState} = useStore<RootState>();
  const refetchIfStarted = useEffectEvent(() => {
    // A covered list is refetched when the user returns to it.
    if (!navigation.isFocused()) return;
    const now = selectServerTimeNow(getState());
    const shouldHaveStarted = ({startTime = 0, status}: ListedTournament) =>
      getMacroStatus(status) === 'upcoming' &&
      REFETCH_MINUTES.includes(Math.floor((now - startTime) / IN_MILLISECONDS.ONE_MINUTE));
    if (tournaments.some(shouldHaveStarted)) request.revalidate(REFETCH_AFTER_CHANGE);
  });
  useEffect(() => {
    const timer = setInterval(() => refetchIfStarted(), IN_MILLISECONDS.ONE_MINUTE);
    return () => clearInterval(timer);
  }, []);
}
