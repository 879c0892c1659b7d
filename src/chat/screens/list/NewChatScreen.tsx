/*
 * Shows the current user's friends with a search field above them, and opens a chat when one is
 * pressed. The typed query decides which ids the list gets: the full friend list or the result of
 * a search selector. Pressing a row closes this screen and dispatches the action for the messages
 * screen. Without friends, an empty state or the offline page replaces the whole screen, search
 * field included.
 */
import {FlashList} from '@shopify/flash-list';
import {useState} from 'react';
import {useIntl} from 'react-intl';
import {selectFriendsIds} from '#/auth/currentUser/friends';
import {FriendListItem} from '#/chat/screens/people/FriendListItem';
import {makeSelectFriendsSearch} from '#/chat/state/presence/friends';
import {selectIsOnline} from '#/core/device/connectivity';
import {useAppDispatch, useAppSelector} from '#/core/store/hooks';
import {sharedMessages} from '#/l10n/sharedMessages';
import {openMessagesScreen} from '#/navigation/slice';
import {ROW_INSET, SCREEN_PADDING, useBottomPadding} from '#/ui/async/screenPadding';
import {useGoBack} from '#/ui/header/useGoBack';
import SearchInput from '#/ui/inputs/SearchInput';
import KeyboardAwareView from '#/ui/keyboard/KeyboardAwareView';
import EmptyState from '#/ui/states/EmptyState';
import OfflineScreen from '#/ui/states/OfflinePage';
import styled from '#/ui/theme/styled';
import {sizing, space} from '#/ui/theme/tokens';

const SearchArea = styled.View`
  padding: ${space.s} ${SCREEN_PADDING}px;
`;

/** Lets the user choose a friend and opens the chat with them. */
export function NewChat() {
  const {formatMessage} = useIntl();
  const goBack = useGoBack();
  const dispatch = useAppDispatch();
  const paddingBottom = useBottomPadding();
  const [query, setQuery] = useState('');
  // React calls the factory on the first render only and keeps the selector it returns. Calling it
  // in the component body would create a new selector on every render.
  const [selectFriendsByQuery] = useState(makeSelectFriendsSearch);
  const friendIds = useAppSelector(selectFriendsIds);
  // A query of only spaces counts as empty and shows all friends. Otherwise the selector receives
  // the query untrimmed.
  const shownIds = useAppSelector(state =>
    query.trim() ? selectFriendsByQuery(state, {query}) : friendIds,
  );
  const isOnline = useAppSelector(selectIsOnline);

  const emptyState = <EmptyState title={formatMessage(sharedMessages.noResultsFound)} />;
  // Must stay below the hooks, which have to run on every render. It tests the full friend list,
  // so a search without results keeps the input on screen and shows `ListEmptyComponent` instead.
  if (!friendIds?.length) return isOnline ? emptyState : <OfflineScreen />;

  const openChat = (channelId: string) => {
    // Runs before the dispatch so that going back concerns this screen and not the chat opened
    // next.
    goBack();
    dispatch(openMessagesScreen({channelId}));
  };
  return (
    <KeyboardAwareView offset={sizing(8)}>
      <SearchArea>
        <SearchInput
          value={query}
          autoCorrect={false}
          onChangeText={setQuery}
          onClearText={() => setQuery('')}
        />
      </SearchArea>
      <FlashList
        data={shownIds}
        keyExtractor={id => id}
        renderItem={({item}) => (
          <FriendListItem id={item} avatarSize={sizing(10)} onPress={openChat} />
        )}
        ListEmptyComponent={emptyState}
        maintainVisibleContentPosition={{disabled: true}}
        keyboardShouldPersistTaps="handled"
        contentContainerStyle={{paddingHorizontal: ROW_INSET, paddingBottom}}
      />
    </KeyboardAwareView>
  );
}
