/*
 * Lists the incoming friend requests with buttons to accept or decline each one, and puts a button
 * for accepting all of them in the header. The fetch supplies the loading state, while the rows
 * are drawn from the store. The screen creates one `isIntended` check and shares it between the
 * rows, so a press in one row is judged against the last answer in another. A press that passes
 * the check is sent through `useAnswerFriendRequests`.
 */
import {useNavigation} from '@react-navigation/native';
import {useState} from 'react';
import {useIntl} from 'react-intl';
import {selectCurrentUserId} from '#/auth/currentUser/account';
import {useNow} from '#/core/hooks/useNow';
import {skipIfMissing} from '#/core/requests/requestArgsHooks';
import {useAppSelector} from '#/core/store/hooks';
import {formatTimeAgo} from '#/l10n/dateTexts';
import {sharedMessages} from '#/l10n/sharedMessages';
import {useHeaderButtons} from '#/navigation/header/useHeaderButtons';
import {AsyncList} from '#/ui/async/AsyncList';
import {Avatar} from '#/ui/avatar/Avatar';
import Button from '#/ui/buttons/Button';
import {VerifiedName} from '#/ui/display/VerifiedName';
import {appIcons} from '#/ui/media/appIcons';
import ListContent from '#/ui/surfaces/ListContent';
import {Subtitle} from '#/ui/text/TextBlock';
import styled from '#/ui/theme/styled';
import {sizing, space} from '#/ui/theme/tokens';
import {useGetFriendRequests} from '#/users/data/friendRequests/hooks';
import {makeSelectFriendRequests} from '#/users/data/friendRequests/selectors';
import type {FriendRequest} from '#/users/data/friendRequests/types';
import {useAnswerFriendRequests} from './hooks';
import {useIntendedAnswers} from './useIntendedAnswers';

const AnswerButtons = styled.View`
  flex-direction: row;
  align-items: center;
  gap: ${space.s};
`;

const getSenderId = ({user}: FriendRequest) => user.id;

interface RowProps {
  item: FriendRequest;
  /**
   * The current position in the list, counted from 0. It has to follow every move, because it's
   * part of the button name given to `isIntended`.
   */
  row: number;
  now: number;
  isIntended: ReturnType<typeof useIntendedAnswers>;
}

function FriendRequestRow({item, row, now, isIntended}: RowProps) {
  const {user, createdAt} = item;
  const {formatMessage, locale} = useIntl();
  const navigation = useNavigation();
  // Each row has its own request state for just one sender, so only the pressed row shows
  // progress, and its other button is disabled meanwhile.
  const {accept, reject, isAccepting, isRejecting} = useAnswerFriendRequests([user.id]);
  // The name contains the row, not the sender. After `accept 0` has removed the first request, the
  // button of the next one is also `accept 0`, so a quick second answer is recognised as a repeat.
  const sendIfIntended = (button: string, send: () => void) => {
    if (isIntended(`${button} ${row}`)) send();
  };
  // Without the nickname, the buttons of all rows would have the same names for screen readers.
  const addNickname = (action: string) => (user.nickname ? `${action}, ${user.nickname}` : action);
  return (
    <ListContent
      onPress={() => navigation.navigate('User', {id: user.id})}
      leftSlot={<Avatar src={user.avatar} size={sizing(12)} />}
      middleSlot={
        <>
          <VerifiedName name={user.nickname} />
          <Subtitle size="normal">
            {formatTimeAgo(new Date(createdAt).getTime(), now, locale)}
          </Subtitle>
        </>
      }
      rightControl={
        <AnswerButtons>
          <Button
            variant="filled"
            color="alternative"
            icon={appIcons.icon_close}
            iconVariant="square"
            accessibilityLabel={addNickname(formatMessage(sharedMessages.decline))}
            disabled={isAccepting}
            isLoading={isRejecting}
            onPress={() => sendIfIntended('decline', reject)}
          />
          <Button
            variant="filled"
            accessibilityLabel={addNickname(formatMessage(sharedMessages.accept))}
            disabled={isRejecting}
            isLoading={isAccepting}
            onPress={() => sendIfIntended('accept', accept)}
          >
            {formatMessage(sharedMessages.accept)}
          </Button>
        </AnswerButtons>
      }
    />
  );
}

export function FriendRequestsScreen() {
  const {formatMessage} = useIntl();
  const now = useNow();
  const userId = useAppSelector(selectCurrentUserId);
  // Don't use the cache, because requests might have been answered on another device.
  const requestPages = useGetFriendRequests(() => ({userId: skipIfMissing(userId)}), {
    staleTime: 0,
  });
  // Read the requests from the store, so that events and answers appear immediately.
  const [selectRequests] = useState(makeSelectFriendRequests);
  // `useState` calls the factory once, so the screen keeps the same selector instance across
  // renders.
  const requests = useAppSelector(selectRequests);
  // Covers the requests that the store lists at this render. The header button calls `accept`
  // directly, without the check for intended presses.
  const allRequests = useAnswerFriendRequests(requests.map(getSenderId));
  // The count comes from the store, so removals caused by events are noticed as well as the
  // player's own answers.
  const isIntended = useIntendedAnswers(requests.length);
  // `right` is false for zero or one request, so the button appears from two requests upwards.
  useHeaderButtons({
    right: requests.length > 1 && (
      <Button isLoading={allRequests.isAccepting} onPress={allRequests.accept}>
        {formatMessage(sharedMessages.acceptAll)}
      </Button>
    ),
  });
  return (
    <AsyncList
      request={requestPages}
      data={requests}
      keyExtractor={getSenderId}
      renderItem={({item}) => (
        <FriendRequestRow
          key={item.user.id}
          item={item}
          // Don't use the `index` that the list passes, because it isn't updated when rows move.
          row={requests.indexOf(item)}
          now={now}
          isIntended={isIntended}
        />
      )}
      empty={{title: formatMessage(sharedMessages.noResultsFound)}}
    />
  );
}
