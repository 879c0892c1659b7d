/*
 * Lets the player search for all types of results at once, and shows recent searches while the
 * field is empty. The typed text drives everything: it starts the request, selects the matching
 * results from the store and serves as the list's key. Each type of result becomes a section,
 * which links to the full list if there are more results than shown.
 */
import {useNavigation} from '@react-navigation/native';
import {useState} from 'react';
import {useIntl} from 'react-intl';
import {getFoundItemId, selectGlobalRecentSearch} from '#/core/memory/recentSearch';
import {skipIfMissing} from '#/core/requests/requestArgsHooks';
import {useAppSelector} from '#/core/store/hooks';
import {sharedMessages} from '#/l10n/sharedMessages';
import {SearchHeader} from '#/navigation/header/SearchHeader';
import {AsyncSectionList, type Section} from '#/ui/async/AsyncSectionList';
import Button from '#/ui/buttons/Button';
import KeyboardAwareView from '#/ui/keyboard/KeyboardAwareView';
import {useGlobalSearch} from '#/users/data/search/hooks';
import {isQueryLengthValid} from '#/users/data/search/query';
import {makeSelectSearchResults} from '#/users/data/search/selectors';
import {type FoundResult, SEARCH_LIST_TITLES, SearchResultRow} from './SearchResultRow';

/** The number of results of each type that the global search returns. */
const RESULTS_PER_TYPE = 3;

/**
 * Created once, outside the component, so that all renders use the same selector. One created
 * during a render would be new each time and couldn't reuse earlier results.
 */
const selectSearchResults = makeSelectSearchResults();

export function GlobalSearch() {
  const {formatMessage, formatNumber} = useIntl();
  const navigation = useNavigation();
  const [query, setQuery] = useState('');
  // For a query of invalid length, `isQueryLengthValid(query) && query` is false, so
  // `skipIfMissing` throws and no search is requested.
  const {isLoading, error, revalidate} = useGlobalSearch(() => ({
    query: skipIfMissing(isQueryLengthValid(query) && query),
  }));
  const results = useAppSelector(state => selectSearchResults(state, query));
  const recentItems = useAppSelector(selectGlobalRecentSearch);

  // `flatMap` lets a type add no section by returning an empty array. With a count of 12, the
  // title ends in "(12)" and the button appears. With a count of 3, there is no button, because
  // all results are already visible. A missing count is treated as 0, which leaves the title bare.
  const resultSections = Object.values(results).flatMap(
    ({profileType: type, count = 0, data}): Section<FoundResult>[] => {
      // Hubs have no entry in `SEARCH_LIST_TITLES`, so they must be dropped before the title is
      // looked up.
      if (type === 'hub') return [];
      const title = formatMessage(sharedMessages[SEARCH_LIST_TITLES[type]]);
      return [
        {
          key: type,
          title: count ? `${title} (${formatNumber(count)})` : title,
          data: data.map(item => ({item, profileType: type})),
          endSlot: count > RESULTS_PER_TYPE && (
            <Button
              testID={`see_all_${type}`}
              onPress={() => navigation.navigate('SeeAllSearchResults', {query, type})}
            >
              {formatMessage(sharedMessages.seeAllSearchResults)}
            </Button>
          ),
        },
      ];
    },
  );
  // The choice of sections depends on whether there is any text, not on its valid length. A query
  // that is too short therefore already replaces the recent searches.
  return (
    <KeyboardAwareView>
      <SearchHeader onChangeText={setQuery} />
      <AsyncSectionList<FoundResult>
        // Remount the list for each query, so that new results start at the top.
        key={query}
        request={{isLoading, error, revalidate}}
        sections={
          query
            ? resultSections
            : [
                {
                  key: 'recent',
                  title: formatMessage(sharedMessages.recentSearches),
                  data: recentItems,
                },
              ]
        }
        empty={{
          title: formatMessage(
            query ? sharedMessages.noResultsFound : sharedMessages.startTypingToSearch,
          ),
        }}
        keyboardDismissMode="on-drag"
        keyExtractor={({item}) => getFoundItemId(item)}
        renderItem={({item}) => <SearchResultRow {...item} />}
      />
    </KeyboardAwareView>
  );
}
