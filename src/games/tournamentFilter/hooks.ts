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

/**
 * Returns the tournament filter for a game, with the player's region and skill level. The store has
 * only one filter for all games, so the hook also updates that filter when the game changes.
 */
export function useTournamentFilter(gameId: string): TournamentsFilter | undefined {
  const dispatch = useAppDispatch();
  // Only the focused page can change the shared filter. Otherwise, the pages of two games would
  // keep overwriting each other's filter.
  const isFocused = useIsFocused();
  // Wait for the account, because the search needs the player's region and skill level.
  const isAccountKnown = useAppSelector(state => Boolean(selectCurrentUserId(state)));
  const region = useAppSelector(state => selectCurrentUserGameRegion(state, {gameId}));
  const skill = useAppSelector(state => selectSkillLevel(state, gameId));
  const defaultFilter = useAppSelector(selectDefaultTournamentsSearchParams);
  const currentFilter = useAppSelector(selectTournamentsSearchParams);

  useEffect(() => {
    if (!isFocused || !gameId || !isAccountKnown) return;
    const player = {region, skill};
    // `setDefaultFilter` also replaces the current filter. If only the player's region or skill
    // level has changed, restore the current filter with `setFilter`.
    if (!isFilterForGame(defaultFilter, gameId)) {
      dispatch(setDefaultFilter({type, filters: makeDefaultFilter(gameId, player)}));
    } else if (!isEqual(defaultFilter, applyPlayerInfo(defaultFilter, player))) {
      dispatch(setDefaultFilter({type, filters: applyPlayerInfo(defaultFilter, player)}));
      dispatch(setFilter({type, filters: applyPlayerInfo(currentFilter ?? defaultFilter, player)}));
    }
  }, [isFocused, gameId, isAccountKnown, region, skill, defaultFilter, currentFilter, dispatch]);

  if (!isAccountKnown) return undefined;
  // Add the region and skill level here as well, because the store is updated only after this
  // render. Otherwise, the search would be sent twice.
  const player = {region, skill};
  if (isFilterForGame(currentFilter, gameId)) return applyPlayerInfo(currentFilter, player);
  return isFocused && gameId ? makeDefaultFilter(gameId, player) : undefined;
}

/**
 * Lets the player choose between upcoming and past tournaments. Each game's page starts with
 * upcoming tournaments.
 */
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
