import {useEffect, useState} from 'react';
import {selectCurrentUserId, selectGeoCountry} from '#/auth/currentUser/account';
import {selectCurrentUserGameRegion} from '#/auth/currentUser/games';
import {useSessionRefresh} from '#/auth/session/useSessionRefresh';
import {useReadAgain} from '#/core/device/useReadAgain';
import {need} from '#/core/requests/requestArgsHooks';
import {useAppDispatch, useAppSelector} from '#/core/store/hooks';
import {useGetGames} from '#/games/data/accounts/hooks';
import {makeSelectIsGameAvailable} from '#/games/data/accounts/offeredGames';
import {useMyTournamentsFilters, useTournamentFilter} from '#/games/tournamentFilter/hooks';
import {useOnReturn} from '#/navigation/useOnReturn';
import {useGetFeaturedRecommendations} from '#/tournaments/data/featured/hooks';
import {FeaturedTypes} from '#/tournaments/data/featured/types';
import {useGetUserChampionshipMemberships} from '#/tournaments/data/memberships/hooks';
import {makeSelectSortedJoinedChampionshipMembershipsByGame} from '#/tournaments/data/memberships/selectors';
import {useSearchTournaments} from '#/tournaments/data/search/hooks';
import {clearTournamentSearches} from '#/tournaments/data/search/slice';
import {loadingAll} from '#/ui/loaded/loading';
import {useGetUserPresenceRequest} from '#/users/data/presence/hooks';
import {fromMembership, fromSearch} from './tournamentCards';
import {useMissions} from './useMissions';

export const TABS = ['discover', 'tournaments', 'myTournaments', 'missions'] as const;
export type Tab = (typeof TABS)[number];

const selectIsGameAvailable = makeSelectIsGameAvailable();

/** Everything that a game's page loads, and the one refresh of it all. */
export function useGamePage(gameId: string, tab: Tab) {
  const dispatch = useAppDispatch();
  const userId = useAppSelector(selectCurrentUserId);
  const country = useAppSelector(selectGeoCountry);
  const region = useAppSelector(state => selectCurrentUserGameRegion(state, {gameId}));
  const isAvailable = useAppSelector(state => selectIsGameAvailable(state, {gameId}));
  const [selectJoined] = useState(makeSelectSortedJoinedChampionshipMembershipsByGame);
  const joined = useAppSelector(state => selectJoined(state, {userId, gameId}));
  const filter = useTournamentFilter(gameId);
  const {sortBy, setSortBy} = useMyTournamentsFilters();
  const status = sortBy === 'past' ? 'finished' : 'inProgress';

  const session = useSessionRefresh(`session_${gameId}`);
  // Asked for in this order: a phone makes a few calls at a time, and the page shows with these three.
  const search = useSearchTournaments(() => ({params: need(filter)}));
  const memberships = useGetUserChampionshipMemberships(
    () => ({userId: need(userId), championshipStatus: status, games: gameId}),
    {staleTime: 0},
  );
  const featured = useGetFeaturedRecommendations(() => ({
    game: gameId,
    type: [FeaturedTypes.Championship],
    region,
    country: need(country),
  }));
  const missions = useMissions(gameId, tab === 'missions');
  const games = useGetGames(() => ({params: {filter: need(userId && gameId)}}));
  const presence = useGetUserPresenceRequest(() => void need(userId));

  const all = loadingAll(session, missions.loading, presence, memberships, featured, games, search);
  useReadAgain(all.revalidate);

  // On the pages above this one the player joins and leaves, and the global search empties the results.
  useOnReturn(options => {
    memberships.revalidate(options);
    missions.loading.revalidate(options);
    search.revalidate({quiet: true});
  });
  useEffect(() => () => void dispatch(clearTournamentSearches()), [dispatch]);

  return {
    gameId,
    userId,
    filter,
    sortBy,
    setSortBy,
    all,
    // It is idle until the filter is this game's.
    search: filter ? search : {...search, isLoading: true},
    memberships,
    featured,
    missions,
    joined,
    found: search.data?.filter(({game}) => game === gameId).map(fromSearch) ?? [],
    own: joined.filter(one => one.championshipStatus === status).map(fromMembership),
    isNotFound:
      isAvailable === false && !games.isLoading && !games.error && !session.isRevalidating,
  };
}

export type GamePage = ReturnType<typeof useGamePage>;
