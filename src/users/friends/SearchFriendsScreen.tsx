import {useNavigation} from '@react-navigation/native';
import {useState} from 'react';
import {useIntl} from 'react-intl';
import {selectCurrentUserId} from '#/auth/currentUser/account';
import {FriendListItem} from '#/chat/screens/people/FriendListItem';
import {makeSelectFriendsSearch} from '#/chat/state/presence/friends';
import {useDebouncedProp} from '#/core/hooks/useDebounce';
import {addFriendsRecentSearch, selectFriendsRecentSearch} from '#/core/memory/recentSearch';
import {requireArg} from '#/core/requests/requestArgsHooks';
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
import {getGuid, joinFound, type Person, toPeople} from './people';

/** On top of the search bar's own wait. */
const SEARCH_DELAY = 300;

/** Friends are found at once, on the phone; other players follow from the service. */
function useFoundPeople(
  query: string,
  hiddenId?: string,
): {found: Person[]; loading: LoadingState} {
  const isValid = isQueryLengthValid(query);
  const isRested = useDebouncedProp(query, SEARCH_DELAY) === query;
  const {data, isLoading, error, revalidate} = useSearchPlayers(() => ({
    query: requireArg(isValid && isRested && query),
  }));
  const [selectFriends] = useState(makeSelectFriendsSearch);
  const friendsIds = useAppSelector(state => (isValid ? selectFriends(state, {query}) : undefined));
  return {
    found: joinFound(friendsIds ?? [], toPeople(data), hiddenId),
    loading: {isLoading: isValid && (!isRested || (isLoading && !data)), error, revalidate},
  };
}

/** Finds somebody to visit or befriend, or with `onComparison` somebody to compare with. */
export function SearchFriendsScreen({route}: ScreenProps<'SearchFriends'>) {
  const {onComparison, isComparingCurrentUser} = route.params ?? {};
  const {formatMessage} = useIntl();
  const navigation = useNavigation();
  const goBack = useGoBack();
  const dispatch = useAppDispatch();
  const userId = useAppSelector(selectCurrentUserId);
  const [query, setQuery] = useState('');
  const offersSelf = Boolean(onComparison) && !isComparingCurrentUser;
  const {found, loading} = useFoundPeople(query, offersSelf ? undefined : userId);
  const recent = toPeople(useAppSelector(selectFriendsRecentSearch));
  const suggested = useSuggestedFriends();
  const addFriend = useAddFriend();

  const pick = (person: Person) => {
    if (person.guid !== userId) dispatch(addFriendsRecentSearch(person));
    if (!onComparison) return navigation.navigate('User', {id: person.guid});
    goBack();
    onComparison(person.guid);
  };
  const offered = recent.length
    ? {key: 'recent', title: formatMessage(sharedMessages.recentSearches), data: recent}
    : {key: 'suggested', title: formatMessage(sharedMessages.suggestedFriends), data: suggested};
  const self = offersSelf && userId && offered.data.length ? [{guid: userId}] : [];
  return (
    <KeyboardAwareView>
      <SearchHeader onChangeText={setQuery} />
      <AsyncSectionList<Person>
        loading={loading}
        sections={
          query
            ? [{key: 'found', title: formatMessage(sharedMessages.searchResults), data: found}]
            : [{key: 'self', data: self}, offered]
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
            onPress={() => pick(item)}
            onAddFriend={onComparison ? undefined : () => addFriend(item.guid)}
          />
        )}
      />
    </KeyboardAwareView>
  );
}
