/*
 * Shows whether the queue for teammates is open and lets the player enter it. The times come from
 * the championship and the open state from the queue request, so the screen loads both before it
 * shows its content. Pressing the button only starts the join. Success is noticed through the
 * queue entry in the store, which triggers the toast and the way back, while a failure is handled
 * where the request is sent.
 */
import {useIsFocused} from '@react-navigation/native';
import {useEffect, useEffectEvent} from 'react';
import {useIntl} from 'react-intl';
import {EVENTS} from '#/analytics/product/events';
import {useDeadlineOnDevice} from '#/core/hooks/useDeadlineOnDevice';
import {useHasTimePassed} from '#/core/hooks/useHasTimePassed';
import {useAppSelector} from '#/core/store/hooks';
import {formatDate} from '#/l10n/dateTexts';
import {sharedMessages} from '#/l10n/sharedMessages';
import type {ScreenProps} from '#/navigation/routes/params';
import {useGetChampionship} from '#/tournaments/data/championship/hooks';
import {
  useGetChampionshipJoinQueue,
  useJoinChampionshipQueue,
} from '#/tournaments/data/joinQueue/hooks';
import {selectIsJoinQueueOpen, selectJoinQueueEntry} from '#/tournaments/data/joinQueue/selectors';
import {AsyncScrollView} from '#/ui/async/AsyncScrollView';
import {combineRequests} from '#/ui/async/loadingState';
import {PlaceholderRows} from '#/ui/async/PlaceholderRows';
import {WideButton} from '#/ui/buttons/WideButton';
import {useResultToasts} from '#/ui/feedback/useResultToasts';
import {waitForSuccess} from '#/ui/feedback/waitForSuccess';
import {useGoBack} from '#/ui/header/useGoBack';
import Heading from '#/ui/text/Heading';
import {Column, JoinCard, MutedText} from '../layout';
import {useJoinErrorToast} from '../useJoinErrorToast';
import {trackJoinStep, useTournamentEntry} from '../useTournamentEntry';

/** Lets a player without a team queue for teammates. */
export function JoinSoloQueue({
  route: {
    params: {championshipId},
  },
}: ScreenProps<'JoinSoloQueue'>) {
  const {formatMessage, locale} = useIntl();
  const goBack = useGoBack();
  const {userId, championship} = useTournamentEntry(championshipId);
  const championshipRequest = useGetChampionship({championshipId});
  const queueRequest = useGetChampionshipJoinQueue({championshipId});
  const joinRequest = useJoinChampionshipQueue();
  const resultToasts = useResultToasts();
  const joinErrorToast = useJoinErrorToast();

  // A championship without a queue configuration leaves both times undefined, which closes the
  // queue below.
  const {queueJoinStart: start, queueJoinEnd: end} = championship?.queueConfiguration ?? {};
  const hasStarted = useHasTimePassed(useDeadlineOnDevice(start));
  const hasEnded = useHasTimePassed(useDeadlineOnDevice(end));
  const isQueueOpen = useAppSelector(state => selectIsJoinQueueOpen(state, {championshipId}));
  // All four conditions must hold. For a queue from 10:00 to 12:00, the button works at 11:00 if
  // the queue is also marked as open, but not at 9:00 or 12:30. Without an end time it stays
  // disabled.
  const isOpen = Boolean(end && hasStarted && !hasEnded && isQueueOpen);

  // Reduced to a boolean so that changes inside the entry don't matter to this screen, only
  // whether there is one.
  const hasEntry = useAppSelector(
    state => selectJoinQueueEntry(state, {championshipId}) !== undefined,
  );
  // Waits for the join request to finish and for the screen to have the focus, so that goBack
  // doesn't run while another screen is in front.
  const isQueued = useIsFocused() && hasEntry && !joinRequest.isLoading;
  // As an effect event this sees the latest championship, texts and goBack without being a
  // dependency. The effect below then runs only when isQueued changes, and a new render doesn't
  // repeat the toast or the tracking.
  const handleQueued = useEffectEvent(() => {
    trackJoinStep(EVENTS.CHAMPIONSHIP_JOINED_QUEUE_FROM_MOBILE, championship);
    resultToasts.showSuccess(formatMessage(sharedMessages.joinedQueue));
    goBack();
  });
  useEffect(() => {
    if (isQueued) handleQueued();
  }, [isQueued]);

  function joinQueue() {
    if (!userId) return;
    const request = joinRequest.dispatchAndWait({championshipId, userIds: [userId]});
    // Only the failure is handled here, with goBack handed to the error screen. The result isn't
    // awaited, because the effect above takes care of success.
    void waitForSuccess(request, error => joinErrorToast.showErrorScreen(error, 'solo', goBack));
    // Sent without waiting for the join, so the two requests run side by side.
    queueRequest.revalidate({force: true});
  }

  // The content stays away until the queue has data and the championship is known. If both times
  // are set, the text below the heading depends on them: the opening date before the start, then
  // either the description or the note that the queue is closed.
  return (
    <AsyncScrollView
      request={combineRequests(championshipRequest, queueRequest)}
      data={queueRequest.data && championship}
      placeholder={<PlaceholderRows count={2} pictureSize={0} hasHeading />}
    >
      {() => (
        <Column>
          <JoinCard>
            <Heading size={5}>
              {formatMessage(
                isOpen ? sharedMessages.findTeammates : sharedMessages.soloUnavailable,
              )}
            </Heading>
            {start && end ? (
              <MutedText>
                {hasStarted
                  ? formatMessage(
                      isOpen
                        ? sharedMessages.queueSoloDescription
                        : sharedMessages.queueCurrentlyClosed,
                    )
                  : formatMessage(sharedMessages.opens, {
                      countdown: formatDate(start, 'shortDateAndTime', locale),
                    })}
              </MutedText>
            ) : null}
            <WideButton disabled={!isOpen} isLoading={joinRequest.isLoading} onPress={joinQueue}>
              {formatMessage(sharedMessages.queue)}
            </WideButton>
          </JoinCard>
        </Column>
      )}
    </AsyncScrollView>
  );
}
