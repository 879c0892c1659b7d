import {useIsFocused} from '@react-navigation/native';
import isEqual from 'fast-deep-equal';
import {useEffect, useState} from 'react';
import {selectCurrentUserId} from '#/auth/currentUser/account';
import {selectCurrentUserGameRegion, selectSkillLevel} from '#/auth/currentUser/games';
import {setDefaultFilter, setFilter} from '#/core/memory/searchFilter';
import {useAppDispatch, useAppSelector} from '#/core/store/hooks';
import {
  selectDefaultTournamentsSearchParams,
  selectTournamentsSearchParams,
} from '#/tournaments/data/filters/selectors';
import type {GameTournamentsFilter, TournamentsFilter} from '#/tournaments/data/filters/types';
import {applyPlayerInfo, isFilterForGame, makeDefaultFilter} from './rules';

const type = 'tournaments';

/** Keeps the one stored filter on this game and the player's standing in it; gives it once it is. */
export function useTournamentFilter(gameId: string): TournamentsFilter | undefined {
  const dispatch = useAppDispatch();
  // Two pages of different games would take it from each other without end.
  const isFocused = useIsFocused();
  // Before that nothing is known of the standing, and a search without it would be made in vain.
  const isAccountKnown = useAppSelector(state => Boolean(selectCurrentUserId(state)));
  const region = useAppSelector(state => selectCurrentUserGameRegion(state, {gameId}));
  const skill = useAppSelector(state => selectSkillLevel(state, gameId));
  const defaultFilter = useAppSelector(selectDefaultTournamentsSearchParams);
  const currentFilter = useAppSelector(selectTournamentsSearchParams);

  useEffect(() => {
    if (!isFocused || !gameId || !isAccountKnown) return;
    const player = {region, skill};
    if (!isFilterForGame(defaultFilter, gameId)) {
      dispatch(setDefaultFilter({type, filters: makeDefaultFilter(gameId, player)}));
    } else if (!isEqual(defaultFilter, applyPlayerInfo(defaultFilter, player))) {
      dispatch(setDefaultFilter({type, filters: applyPlayerInfo(defaultFilter, player)}));
      dispatch(setFilter({type, filters: applyPlayerInfo(currentFilter ?? defaultFilter, player)}));
    }
  }, [isFocused, gameId, isAccountKnown, region, skill, defaultFilter, currentFilter, dispatch]);

  // The stored one follows a draw later, and the search would be asked for twice.
  if (!isAccountKnown) return undefined;
  const player = {region, skill};
  if (isFilterForGame(currentFilter, gameId)) return applyPlayerInfo(currentFilter, player);
  return isFocused && gameId ? makeDefaultFilter(gameId, player) : undefined;
}

/** Whether the player's own tournaments are those ahead or those past. Each page begins ahead. */
export function useMyTournamentsFilters() {
  const dispatch = useAppDispatch();
  const [sortBy, setSortBy] = useState<GameTournamentsFilter>('upcoming');
  useEffect(() => void dispatch(setFilter({type: 'tournamentMatches'})), [dispatch]);
  useEffect(
    () => void dispatch(setFilter({type: 'gameTournaments', filters: sortBy})),
    [sortBy, dispatch],
  );
  return {sortBy, setSortBy};
}
