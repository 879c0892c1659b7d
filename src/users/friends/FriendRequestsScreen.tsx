import {useNavigation} from '@react-navigation/native';
import {useEffect, useRef, useState} from 'react';
import {useIntl} from 'react-intl';
import {useThrottledCallback} from 'use-debounce';
import {selectCurrentUserId} from '#/auth/currentUser/account';
import {useNow} from '#/core/hooks/useNow';
import {removeIds} from '#/core/lists';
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

/** Long enough to catch double taps, but short enough for players who answer requests quickly. */
const DOUBLE_TAP_MS = 350;
/** Players need this time to notice that another request has appeared under their finger. */
const IGNORE_AFTER_CHANGE_MS = 250;

const AnswerButtons = styled.View`
  flex-direction: row;
  align-items: center;
  gap: ${space.s};
`;

const getSenderId = ({user}: FriendRequest) => user.id;

interface Answer {
  senderId: string;
  isAccepted: boolean;
}

interface LastAnswer extends Answer {
  /** The senders of all unanswered requests when the player pressed the button. */
  listedIds: string[];
}

interface RowProps {
  item: FriendRequest;
  now: number;
  sendAnswer: (answer: Answer, send: () => void) => void;
}

function FriendRequestRow({item: {user, createdAt}, now, sendAnswer}: RowProps) {
  const {formatMessage, locale} = useIntl();
  const navigation = useNavigation();
  const {accept, reject, isAccepting, isRejecting} = useAnswerFriendRequests([user.id]);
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
            onPress={() => sendAnswer({senderId: user.id, isAccepted: false}, reject)}
          />
          <Button
            variant="filled"
            accessibilityLabel={addNickname(formatMessage(sharedMessages.accept))}
            disabled={isRejecting}
            isLoading={isAccepting}
            onPress={() => sendAnswer({senderId: user.id, isAccepted: true}, accept)}
          >
            {formatMessage(sharedMessages.accept)}
          </Button>
        </AnswerButtons>
      }
    />
  );
}

/**
 * Whether this request has replaced the one that the player has just answered. That is the next
 * request or, at the end of a scrolled list, the previous one. New requests don't count, because the
 * player hasn't seen them yet.
 */
function hasReplacedAnswered(
  senderId: string,
  senderIds: string[],
  {senderId: answeredId, listedIds}: LastAnswer,
): boolean {
  const index = senderIds.indexOf(senderId);
  const answeredIndex = listedIds.indexOf(answeredId);
  const isNeighbor = index === answeredIndex || index + 1 === answeredIndex;
  return isNeighbor && removeIds(listedIds, [answeredId])[index] === senderId;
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
  const requests = useAppSelector(selectRequests);
  const senderIds = requests.map(getSenderId);
  const allRequests = useAnswerFriendRequests(senderIds);
  /** The requests that were in the list a moment ago. */
  const [previousRequests, setPreviousRequests] = useState(requests);
  useEffect(() => {
    // Don't cancel this timer after the next change. Otherwise, each page that loads would prolong
    // the time in which presses are ignored.
    setTimeout(() => setPreviousRequests(requests), IGNORE_AFTER_CHANGE_MS);
  }, [requests]);
  const previousIds = previousRequests.map(getSenderId);
  // New requests are added at the end of the list, so they don't move the others.
  const hasListJustMoved = previousIds.some((id, index) => id !== senderIds[index]);
  const lastAnswer = useRef<LastAnswer>(undefined);
  const answeredIds = useRef<string[]>([]);
  // After an answer, the next request moves up under the finger. Ignore the second tap of a double
  // tap, because it would answer that request.
  const runOncePerDoubleTap = useThrottledCallback((run: () => void) => run(), DOUBLE_TAP_MS, {
    trailing: false,
  });
  function sendAnswer(answer: Answer, send: () => void) {
    const last = lastAnswer.current;
    // Requests stay in the list until their response arrives, so ignore those that were answered.
    const waitingIds = removeIds(senderIds, answeredIds.current);
    // After an answer, the player may still be pressing where this request has just appeared.
    const hasJustAppeared = last !== undefined && !previousIds.includes(answer.senderId);
    // Players who press the same button again and again expect another request in its place.
    const isExpected =
      last?.isAccepted === answer.isAccepted &&
      hasReplacedAnswered(answer.senderId, waitingIds, last);
    if ((hasListJustMoved || hasJustAppeared) && !isExpected) return;
    runOncePerDoubleTap(() => {
      lastAnswer.current = {...answer, listedIds: waitingIds};
      answeredIds.current = [...answeredIds.current, answer.senderId];
      send();
    });
  }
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
        <FriendRequestRow key={item.user.id} item={item} now={now} sendAnswer={sendAnswer} />
      )}
      empty={{title: formatMessage(sharedMessages.noResultsFound)}}
    />
  );
}
