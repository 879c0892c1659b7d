import {useEffect, useRef, useState} from 'react';
import {removeIds} from '#/core/lists';
import type {FriendRequest} from '#/users/data/friendRequests/types';

/** Long enough to catch double taps, but short enough for players who answer requests quickly. */
const DOUBLE_TAP_MS = 350;
/** Players who press the same button again within this time expect the next request in its place. */
const REPEAT_MS = 1000;
/** Players need this time to notice that another request has appeared under their finger. */
const NOTICE_MS = 250;

interface Answer {
  senderId: string;
  isAccepted: boolean;
}

interface SentAnswer extends Answer {
  time: number;
  /** The senders of the requests above and below. One of these requests moves under the finger. */
  neighborIds: (string | undefined)[];
}

export const getSenderId = ({user}: FriendRequest) => user.id;

/**
 * Returns functions for the buttons that answer friend requests. After the response to each answer,
 * another request moves under the finger. `sendAnswer` therefore ignores presses that the player
 * probably didn't mean for the request that is now there.
 */
export function useIntendedAnswers(requests: FriendRequest[]) {
  const senderIds = requests.map(getSenderId);
  /** The requests that were in the list a moment ago. */
  const [noticedRequests, setNoticedRequests] = useState(requests);
  useEffect(() => {
    // Don't cancel this timer after the next change. Otherwise, each page that loads would prolong
    // the time in which presses are ignored.
    setTimeout(() => setNoticedRequests(requests), NOTICE_MS);
  }, [requests]);
  const noticedIds = noticedRequests.map(getSenderId);
  // New requests are added at the end of the list, so only removed requests move the others.
  const removedIds = removeIds(noticedIds, senderIds);

  const lastAnswer = useRef<SentAnswer>(undefined);
  const answeredIds = useRef<string[]>([]);
  const spinnerTouchTime = useRef(-Infinity);

  /** Whether the player probably meant this request, and not the one that was there before. */
  function isIntended({senderId, isAccepted}: Answer): boolean {
    const hasOtherDeviceAnswered = removeIds(removedIds, answeredIds.current).length > 0;
    if (hasOtherDeviceAnswered) return false;
    const last = lastAnswer.current;
    if (!last) return true;
    const now = performance.now();
    if (now - last.time < DOUBLE_TAP_MS) return false;
    if (isAccepted === last.isAccepted && last.neighborIds.includes(senderId)) {
      if (now - last.time < REPEAT_MS) return true;
      // Players who have just touched the spinner of a slow answer still mean that answer.
      const hasReplacedLast = !senderIds.includes(last.senderId);
      if (hasReplacedLast && now - spinnerTouchTime.current < REPEAT_MS) return false;
    }
    return removedIds.length === 0 && noticedIds.includes(senderId);
  }

  return {
    sendAnswer(answer: Answer, send: () => void) {
      if (!isIntended(answer)) return;
      const index = senderIds.indexOf(answer.senderId);
      const neighborIds = [senderIds[index - 1], senderIds[index + 1]];
      lastAnswer.current = {...answer, time: performance.now(), neighborIds};
      answeredIds.current = [...answeredIds.current, answer.senderId];
      send();
    },
    /** Must be called for touches of a disabled button, because that button doesn't report them. */
    trackSpinnerTouch() {
      spinnerTouchTime.current = performance.now();
    },
  };
}
