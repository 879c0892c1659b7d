import {useEffect, useState} from 'react';
import {selectCurrentUserId, selectGeoCountry} from '#/auth/currentUser/account';
import {selectCurrentUserGameRegion} from '#/auth/currentUser/games';
import {useSessionRefresh} from '#/auth/session/useSessionRefresh';
import {useBackgroundRefetch} from '#/core/device/useBackgroundRefetch';
import {skipIfMissing} from '#/core/requests/requestArgsHooks';
import {useAppDispatch, useAppSelector} from '#/core/store/hooks';
import {useGetGames} from '#/games/data/accounts/hooks';
import {makeSelectIsGameAvailable} from '#/games/data/accounts/offeredGames';
import {useMyTournamentsFilters, useTournamentFilter} from '#/games/tournamentFilter/hooks';
import {useRefetchOnFocus} from '#/navigation/useRefetchOnFocus';
import {useGetFeaturedRecommendations} from '#/tournaments/data/featured/hooks';
import {FeaturedTypes} from '#/tournaments/data/featured/types';
import {useGetUserChampionshipMemberships} from '#/tournaments/data/memberships/hooks';
import {makeSelectSortedJoinedChampionshipMembershipsByGame} from '#/tournaments/data/memberships/selectors';
import {useSearchTournaments} from '#/tournaments/data/search/hooks';
import {clearTournamentSearches} from '#/tournaments/data/search/slice';
import {useRefetchAfterStart} from '#/tournaments/screens/mine/useRefetchAfterStart';
import {useRefetchOnEntryChange} from '#/tournaments/screens/mine/useRefetchOnEntryChange';
import {combineRequests} from '#/ui/async/loadingState';
import {useGetUserPresenceRequest} from '#/users/data/presence/hooks';
import {createCardFromMembership, createCardFromSearch} from './tournamentCards';
import {useMissions} from './useMissions';

export const GAME_TABS = ['discover', 'tournaments', 'myTournaments', 'missions'] as const;
export type GameTab = (typeof GAME_TABS)[number];

const selectIsGameAvailable = makeSelectIsGameAvailable();

/**
 * Loads the data of a game's page. `pageRequest` combines all requests, so that the page can be
 * refreshed as a whole.
 */
export function useGamePage(gameId: string, tab: GameTab) {
  const dispatch = useAppDispatch();
  const userId = useAppSelector(selectCurrentUserId);
  const country = useAppSelector(selectGeoCountry);
  const region = useAppSelector(state => selectCurrentUserGameRegion(state, {gameId}));
  const isAvailable = useAppSelector(state => selectIsGameAvailable(state, {gameId}));
  const [selectJoinedMemberships] = useState(makeSelectSortedJoinedChampionshipMembershipsByGame);
  const joinedMemberships = useAppSelector(state =>
    selectJoinedMemberships(state, {userId, gameId}),
  );
  const filter = useTournamentFilter(gameId);
  const {sortBy, setSortBy} = useMyTournamentsFilters();
  const status = sortBy === 'past' ? 'finished' : 'inProgress';

  const session = useSessionRefresh(`session_${gameId}`);
  // Keep these three requests in front of the others. Phones send only a few requests at a time,
  // and the page can be shown as soon as these three are finished.
  const search = useSearchTournaments(() => ({params: skipIfMissing(filter)}));
  const memberships = useGetUserChampionshipMemberships(
    () => ({userId: skipIfMissing(userId), championshipStatus: status, games: gameId}),
    {staleTime: 0},
  );
  const featured = useGetFeaturedRecommendations(() => ({
    game: gameId,
    type: [FeaturedTypes.Championship],
    region,
    country: skipIfMissing(country),
  }));
  const missions = useMissions(gameId, tab === 'missions');
  const games = useGetGames(() => ({params: {filter: skipIfMissing(userId && gameId)}}));
  const presence = useGetUserPresenceRequest(() => void skipIfMissing(userId));

  const pageRequest = combineRequests(
    session,
    missions.request,
    presence,
    memberships,
    featured,
    games,
    search,
  );
  useBackgroundRefetch(pageRequest.revalidate);

  // Refetch when the player returns from another screen, because the player might have joined or
  // left a tournament there. The global search might also have cleared the results of this search,
  // and the featured tournaments might be hours old.
  useRefetchOnFocus(options => {
    memberships.revalidate(options);
    missions.request.revalidate(options);
    for (const request of [search, featured]) request.revalidate({isBackground: true});
  });
  useEffect(() => () => void dispatch(clearTournamentSearches()), [dispatch]);

  const foundTournaments =
    search.data?.filter(({game}) => game === gameId).map(createCardFromSearch) ?? [];
  const ownTournaments = joinedMemberships
    .filter(membership => membership.championshipStatus === status)
    .map(createCardFromMembership);
  useRefetchOnEntryChange(memberships);
  useRefetchAfterStart(memberships, ownTournaments);
  useRefetchAfterStart(search, foundTournaments);

  return {
    gameId,
    userId,
    filter,
    sortBy,
    setSortBy,
    pageRequest,
    // Without a filter for this game, the search hasn't started. Report it as loading, because the
    // page would show an empty list otherwise.
    search: filter ? search : {...search, isLoading: true},
    memberships,
    featured,
    missions,
    joinedMemberships,
    foundTournaments,
    ownTournaments,
    isNotFound:
      isAvailable === false && !games.isLoading && !games.error && !session.isRevalidating,
  };
}

export type GamePageData = ReturnType<typeof useGamePage>;
