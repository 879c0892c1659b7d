/*
 * Shows all results of one type for a query, loaded in pages. The type and the query come from the
 * route. The type selects one of four searches, and later the action that clears that search's
 * stored results when the screen closes.
 */
import {useEffect} from 'react';
import {useIntl} from 'react-intl';
import {getFoundItemId} from '#/core/memory/recentSearch';
import {getOwn} from '#/core/records';
import {skipIfMissing} from '#/core/requests/requestArgsHooks';
import {useAppDispatch} from '#/core/store/hooks';
import {clearOrganizerSearches, useSearchOrganizers} from '#/hubs/data/organizers/search';
import {sharedMessages} from '#/l10n/sharedMessages';
import type {ScreenProps} from '#/navigation/routes/params';
import {clearTeamSearches, useLoadMoreSearchTeamResults} from '#/teams/data/search';
import {useSearchTournaments} from '#/tournaments/data/search/hooks';
import {clearTournamentSearches} from '#/tournaments/data/search/slice';
import {AsyncList} from '#/ui/async/AsyncList';
import {useSearchPlayers} from '#/users/data/search/hooks';
import {isQueryLengthValid, SEARCH_MAX_DEFAULT} from '#/users/data/search/query';
import {clearPlayerSearches} from '#/users/data/search/slices';
import type {SearchResult} from '#/users/data/search/types';
import {SearchResultRow, type SearchResultType} from './SearchResultRow';

/**
 * One constant object for all searches, so that its identity stays the same between renders.
 */
const PAGINATION = {pagination: {pageSize: SEARCH_MAX_DEFAULT}};

const CLEAR_ACTIONS = {
  user: clearPlayerSearches,
  organizer: clearOrganizerSearches,
  tournament: clearTournamentSearches,
  team: clearTeamSearches,
};

/**
 * Returns the search for this result type. The hooks of the other searches stay idle, because
 * `skipIfMissing` throws for them.
 */
function useSearch(type: string, query: string) {
  // Gives the query only to the search whose type matches, and only if its length is valid. For
  // the type "team", `requireQuery('user')` throws, while `requireQuery('team')` returns the
  // query.
  const requireQuery = (searchType: SearchResultType) =>
    skipIfMissing(type === searchType && isQueryLengthValid(query) && query);
  // All four hooks run on each render, because React requires the same hooks in the same order.
  // Calling only the matching one would break this rule when `type` changes.
  const searches = {
    user: useSearchPlayers(() => ({query: requireQuery('user')}), PAGINATION),
    organizer: useSearchOrganizers(() => ({query: requireQuery('organizer')}), PAGINATION),
    tournament: useSearchTournaments(
      () => ({params: {query: requireQuery('tournament')}}),
      PAGINATION,
    ),
    team: useLoadMoreSearchTeamResults(() => ({query: requireQuery('team')}), PAGINATION),
  };
  // An unknown type gets the player search, which is idle too, because `type` isn't "user".
  return getOwn<(typeof searches)[SearchResultType]>(searches, type) ?? searches.user;
}

export function SeeAllSearchResults({route}: ScreenProps<'SeeAllSearchResults'>) {
  const {type, query} = route.params;
  const {formatMessage} = useIntl();
  const dispatch = useAppDispatch();
  const search = useSearch(type, query);

  useEffect(() => {
    // Looked up when the effect starts, so that after a change of `type` the cleanup still clears
    // the results of the previous type. An unknown type has nothing to clear.
    const clear = getOwn<(typeof CLEAR_ACTIONS)[SearchResultType]>(CLEAR_ACTIONS, type);
    // `void` drops the result of `dispatch`, because a cleanup function should return nothing.
    return () => void (clear && dispatch(clear()));
  }, [type, dispatch]);

  return (
    <AsyncList<SearchResult>
      request={search}
      data={search.data}
      keyExtractor={getFoundItemId}
      renderItem={({item}) => <SearchResultRow item={item} profileType={type} />}
      empty={{title: formatMessage(sharedMessages.noResultsFound)}}
    />
  );
}
