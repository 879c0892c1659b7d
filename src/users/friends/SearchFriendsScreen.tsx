/*
 * Shows search results while there is a query, and recent searches or else suggested friends while
 * there is none. `usePeopleSearch` merges matching friends from the store with the server's
 * results and reports one loading state for both. Pressing a person goes through `selectPerson`,
 * which either opens a profile or leaves the screen and hands the ID to `onComparison`. Rows offer
 * to add a friend only when there is no such callback.
 */
import {useNavigation} from '@react-navigation/native';
import {useState} from 'react';
import {useIntl} from 'react-intl';
import {selectCurrentUserId} from '#/auth/currentUser/account';
import {FriendListItem} from '#/chat/screens/people/FriendListItem';
import {makeSelectFriendsSearch} from '#/chat/state/presence/friends';
import {useDebouncedProp} from '#/core/hooks/useDebounce';
import {addFriendsRecentSearch, selectFriendsRecentSearch} from '#/core/memory/recentSearch';
import {skipIfMissing} from '#/core/requests/requestArgsHooks';
import {useAppDispatch, useAppSelector} from '#/core/store/hooks';
import {sharedMessages} from '#/l10n/sharedMessages';
import {SearchHeader} from '#/navigation/header/SearchHeader';
import type {ScreenProps} from '#/navigation/routes/params';
import {AsyncSectionList} from '#/ui/async/AsyncSectionList';
import type {LoadingState} from '#/ui/async/loadingState';
import {useGoBack} from '#/ui/header/useGoBack';
import KeyboardAwareView from '#/ui/keyboard/KeyboardAwareView';
import {useSearchPlayers} from '#/users/data/search/hooks';
import {isQueryLengthValid} from '#/users/data/search/query';
import {useAddFriend, useSuggestedFriends} from './hooks';
import {getGuid, mergeSearchResults, type Person, toPeople} from './people';

/** The delay in milliseconds, in addition to the search bar's own debounce delay. */
const SEARCH_DELAY = 300;

/**
 * Searches for people. Finds friends in the store immediately, and other players on the server.
 * Omits the player with the ID `hiddenId`.
 */
function usePeopleSearch(
  query: string,
  hiddenId?: string,
): {people: Person[]; request: LoadingState} {
  const isValid = isQueryLengthValid(query);
  // False from each change of the query until the debounced copy catches up. Right after `an`
  // becomes `ann`, the copy is still `an`.
  const isQuerySettled = useDebouncedProp(query, SEARCH_DELAY) === query;
  // For an invalid or unsettled query the expression is `false`, and the search is skipped.
  const {data, isLoading, error, revalidate} = useSearchPlayers(() => ({
    query: skipIfMissing(isValid && isQuerySettled && query),
  }));
  const [selectFriends] = useState(makeSelectFriendsSearch);
  const friendsIds = useAppSelector(state => (isValid ? selectFriends(state, {query}) : undefined));
  // The pause before the search counts as loading too, although nothing has been sent for this
  // query yet. A refetch while there is data doesn't count.
  return {
    people: mergeSearchResults(friendsIds ?? [], toPeople(data), hiddenId),
    request: {isLoading: isValid && (!isQuerySettled || (isLoading && !data)), error, revalidate},
  };
}

/**
 * Lets the user search for players, open their profiles and add them as friends. If `onComparison`
 * is set, the user instead chooses a player for a comparison of stats.
 */
export function SearchFriendsScreen({route}: ScreenProps<'SearchFriends'>) {
  const {onComparison, isComparingCurrentUser} = route.params ?? {};
  const {formatMessage} = useIntl();
  const navigation = useNavigation();
  const goBack = useGoBack();
  const dispatch = useAppDispatch();
  const userId = useAppSelector(selectCurrentUserId);
  const [query, setQuery] = useState('');
  // The current user is offered only if there is a callback and `isComparingCurrentUser` isn't
  // set. Otherwise their ID is passed on as the hidden one.
  const canPickSelf = Boolean(onComparison) && !isComparingCurrentUser;
  const {people, request} = usePeopleSearch(query, canPickSelf ? undefined : userId);
  const recentPeople = toPeople(useAppSelector(selectFriendsRecentSearch));
  const suggestedPeople = useSuggestedFriends();
  const addFriend = useAddFriend();

  const selectPerson = (person: Person) => {
    // The current user can be chosen, but doesn't enter the recent searches.
    if (person.guid !== userId) dispatch(addFriendsRecentSearch(person));
    if (!onComparison) return navigation.navigate('User', {id: person.guid});
    // Going back comes first, so that it can't undo a navigation started by `onComparison`.
    goBack();
    onComparison(person.guid);
  };
  // Suggestions appear only until there is a first recent search.
  const defaultSection = recentPeople.length
    ? {key: 'recent', title: formatMessage(sharedMessages.recentSearches), data: recentPeople}
    : {
        key: 'suggested',
        title: formatMessage(sharedMessages.suggestedFriends),
        data: suggestedPeople,
      };
  // Without recent or suggested people, the current user is left out as well, so both sections are
  // empty and the list has no items.
  const selfItems = canPickSelf && userId && defaultSection.data.length ? [{guid: userId}] : [];
  return (
    <KeyboardAwareView>
      <SearchHeader onChangeText={setQuery} />
      <AsyncSectionList<Person>
        request={request}
        sections={
          query
            ? [{key: 'found', title: formatMessage(sharedMessages.searchResults), data: people}]
            : [{key: 'self', data: selfItems}, defaultSection]
        }
        empty={{
          title: formatMessage(
            query ? sharedMessages.noResultsFound : sharedMessages.startTypingToSearch,
          ),
        }}
        keyboardDismissMode="on-drag"
        keyExtractor={getGuid}
        renderItem={({item}) => (
          <FriendListItem
            id={item.guid}
            passedNickName={item.nickname}
            avatar={item.avatar}
            verified={item.verified}
            showAvailability={false}
            onPress={() => selectPerson(item)}
            onAddFriend={onComparison ? undefined : () => addFriend(item.guid)}
          />
        )}
      />
    </KeyboardAwareView>
  );
}
