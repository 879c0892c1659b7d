import {useState} from 'react';
import {useAppSelector} from '#/core/store/hooks';
import {selectChampionship} from '#/tournaments/data/championship/selectors';
import {makeSelectCurrentUserChampionshipSubscription} from '#/tournaments/data/subscriptions/selectors';

/** What the screen's loader holds: these ask for nothing. */
export const useChampionship = (championshipId: string) =>
  useAppSelector(state => selectChampionship(state, {championshipId}));

export function useOwnSubscription(championshipId: string) {
  const [select] = useState(makeSelectCurrentUserChampionshipSubscription);
  return useAppSelector(state => select(state, {championshipId}));
}
