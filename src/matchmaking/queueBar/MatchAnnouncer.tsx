import {useEffect, useEffectEvent, useRef} from 'react';
import {useIntl} from 'react-intl';
import type {RootState} from '#/app/rootReducer';
import {selectCurrentUserId} from '#/auth/currentUser/account';
import {useAppState} from '#/core/device/useAppState';
import {createSelectRequestByArgs} from '#/core/requests/selectors';
import {RequestStatus} from '#/core/requests/types';
import {useAppSelector} from '#/core/store/hooks';
import {sharedMessages} from '#/l10n/sharedMessages';
import {getOngoingMatchTexts} from '#/matchmaking/bars/getOngoingMatchTexts';
import {MatchState} from '#/matchmaking/data/match/types';
import {selectCurrentUserQueue} from '#/matchmaking/data/queues/userQueueSelectors';
import {
  findMostUrgentMatch,
  makeSelectCurrentUserMatches,
  selectCurrentUserCheckin,
  selectCurrentUserLiveMatch,
} from '#/matchmaking/data/userMatches/currentUserSelectors';
import {getUserMatches} from '#/matchmaking/data/userMatches/requests';
import {isLiveMatch} from '#/matchmaking/data/userMatches/selectors';
import {getUserMatchKey} from '#/matchmaking/data/userMatches/slice';
import type {UserMatch} from '#/matchmaking/data/userMatches/types';
import {getFocusedMatchId} from '#/navigation/useFocusedRouteName';
import {announceToScreenReader} from '#/platform/screenReader';

/**
 * After somebody has declined a match, the player is in neither a match nor a queue for a moment.
 * Without realtime events, this can last as long as two polls.
 */
const MAX_REQUEUE_MS = 10_000;

const selectMatches = makeSelectCurrentUserMatches();
const selectMatchesRequest = createSelectRequestByArgs(getUserMatches);

/**
 * Whether a match has begun for the player, or its time to connect. If the match was in check-in
 * before, the check-in has already announced that it begins.
 */
function hasStarted(match: UserMatch, previous?: UserMatch): boolean {
  if (!isLiveMatch(match) || match.state === MatchState.Aborted) return false;
  const isConnecting = match.state === MatchState.Ready && previous?.state !== MatchState.Ready;
  const hasBegunBefore =
    previous && (isLiveMatch(previous) || previous.state === MatchState.CheckIn);
  return isConnecting || !hasBegunBefore;
}

/** Announces that a match or its time to connect has begun, except while the match room is open. */
function useMatchStartAnnouncement(userId: string, isInBackground: boolean): void {
  const {formatMessage} = useIntl();
  const announce = useEffectEvent(({state}: UserMatch) => {
    const {title, subtitle} = getOngoingMatchTexts(state);
    const text = formatMessage(title);
    announceToScreenReader(subtitle ? `${text}, ${formatMessage(subtitle)}` : text, false);
  });
  const matches = useAppSelector(selectMatches);
  const hasLoadedMatches = useAppSelector(
    state => selectMatchesRequest(state, {userId})?.status === RequestStatus.Loaded,
  );
  const lastKnown = useRef<{matches: typeof matches; isComplete: boolean}>(undefined);
  useEffect(() => {
    if (isInBackground || !matches) return;
    const previous = lastKnown.current;
    lastKnown.current = {matches, isComplete: previous?.isComplete || hasLoadedMatches};
    const startedMatches = Object.values(matches).filter(match => {
      const previousMatch = previous?.matches?.[getUserMatchKey(userId, match.id)];
      // Until all matches are loaded, a match that wasn't known before may have begun long ago.
      const isComparable = previousMatch || previous?.isComplete;
      // The match room announces the start itself.
      const isInFront = match.id === getFocusedMatchId();
      return isComparable && !isInFront && hasStarted(match, previousMatch);
    });
    const match = findMostUrgentMatch(startedMatches);
    if (match) announce(match);
  }, [isInBackground, matches, hasLoadedMatches, userId]);
}

function selectPhase(state: RootState): 'checkIn' | 'match' | 'queue' | undefined {
  if (selectCurrentUserCheckin(state)) return 'checkIn';
  if (selectCurrentUserLiveMatch(state)) return 'match';
  const queue = selectCurrentUserQueue(state, {userId: selectCurrentUserId(state)});
  return queue?.players?.length ? 'queue' : undefined;
}

/** Announces that the player is back in a queue because somebody has declined the match. */
function useRequeueAnnouncement(isInBackground: boolean): void {
  const {formatMessage} = useIntl();
  // The text is urgent, because VoiceOver could otherwise skip it while the check-in closes.
  const announce = useEffectEvent(() =>
    announceToScreenReader(formatMessage(sharedMessages.findingMatch), true),
  );
  const phase = useAppSelector(selectPhase);
  const lastPhase = useRef<typeof phase>(undefined);
  useEffect(() => {
    if (isInBackground) return;
    if (!phase) {
      // If the player isn't back in a queue by then, only a press on "Play" starts the next one.
      const timer = setTimeout(() => {
        lastPhase.current = undefined;
      }, MAX_REQUEUE_MS);
      return () => clearTimeout(timer);
    }
    if (phase === 'queue' && lastPhase.current === 'checkIn') announce();
    lastPhase.current = phase;
  }, [isInBackground, phase]);
}

function ChangeAnnouncer({userId}: {userId: string}) {
  // Ignore changes while the app is in the background. After its return, the hooks compare the
  // current state with the last one that the player could know.
  const isInBackground = useAppState() === 'background';
  useMatchStartAnnouncement(userId, isInBackground);
  useRequeueAnnouncement(isInBackground);
  return null;
}

/**
 * Announces changes that are otherwise only visible in the queue bar: a match or its time to connect
 * begins, or the player is back in a queue because somebody has declined the match. The bar can't do
 * this, because it is mounted again after every visit to a match room.
 */
export function MatchAnnouncer() {
  const userId = useAppSelector(selectCurrentUserId);
  return userId ? <ChangeAnnouncer key={userId} userId={userId} /> : null;
}
