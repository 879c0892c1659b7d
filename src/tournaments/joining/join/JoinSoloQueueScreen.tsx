import {useIsFocused} from '@react-navigation/native';
import {useEffect, useEffectEvent} from 'react';
import {useIntl} from 'react-intl';
import {EVENTS} from '#/analytics/product/events';
import {useHasPassed} from '#/core/hooks/useHasPassed';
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
import {WideButton} from '#/ui/buttons/WideButton';
import {attempt} from '#/ui/feedback/attempt';
import {useOutcome} from '#/ui/feedback/useOutcome';
import {useGoBack} from '#/ui/header/useGoBack';
import {LoadedPage} from '#/ui/loaded/LoadedPage';
import {loadingAll} from '#/ui/loaded/loading';
import {PlaceholderRows} from '#/ui/loaded/PlaceholderRows';
import Heading from '#/ui/text/Heading';
import {Column, Muted, Surface} from '../layout';
import {trackStep, useDeadline, useEntry} from '../useEntry';
import {useRefusal} from '../useRefusal';

/** Where a player without a team asks to be given one. */
export function JoinSoloQueue({
  route: {
    params: {championshipId},
  },
}: ScreenProps<'JoinSoloQueue'>) {
  const {formatMessage, locale} = useIntl();
  const goBack = useGoBack();
  const {userId, championship} = useEntry(championshipId);
  const tournament = useGetChampionship({championshipId});
  const queue = useGetChampionshipJoinQueue({championshipId});
  const join = useJoinChampionshipQueue();
  const outcome = useOutcome();
  const refusal = useRefusal();

  const {queueJoinStart: start, queueJoinEnd: end} = championship?.queueConfiguration ?? {};
  const hasStarted = useHasPassed(useDeadline(start));
  const hasEnded = useHasPassed(useDeadline(end));
  const isQueueOpen = useAppSelector(state => selectIsJoinQueueOpen(state, {championshipId}));
  const isOpen = Boolean(end && hasStarted && !hasEnded && isQueueOpen);

  const hasEntry = useAppSelector(
    state => selectJoinQueueEntry(state, {championshipId}) !== undefined,
  );
  const isQueued = useIsFocused() && hasEntry && !join.isLoading;
  const finish = useEffectEvent(() => {
    trackStep(EVENTS.CHAMPIONSHIP_JOINED_QUEUE_FROM_MOBILE, championship);
    outcome.succeeded(formatMessage(sharedMessages.joinedQueue));
    goBack();
  });
  useEffect(() => {
    if (isQueued) finish();
  }, [isQueued]);

  function enter() {
    if (!userId) return;
    const joining = join.dispatchAndWait({championshipId, userIds: [userId]});
    void attempt(joining, error => refusal.showScreen(error, 'solo', goBack));
    queue.revalidate({force: true});
  }

  return (
    <LoadedPage
      loading={loadingAll(tournament, queue)}
      data={queue.data && championship}
      placeholder={<PlaceholderRows count={2} pictureSize={0} hasHeading />}
    >
      {() => (
        <Column>
          <Surface>
            <Heading size={5}>
              {formatMessage(
                isOpen ? sharedMessages.findTeammates : sharedMessages.soloUnavailable,
              )}
            </Heading>
            {start && end ? (
              <Muted>
                {hasStarted
                  ? formatMessage(
                      isOpen
                        ? sharedMessages.queueSoloDescription
                        : sharedMessages.queueCurrentlyClosed,
                    )
                  : formatMessage(sharedMessages.opens, {
                      countdown: formatDate(start, 'shortDateAndTime', locale),
                    })}
              </Muted>
            ) : null}
            <WideButton disabled={!isOpen} isLoading={join.isLoading} onPress={enter}>
              {formatMessage(sharedMessages.queue)}
            </WideButton>
          </Surface>
        </Column>
      )}
    </LoadedPage>
  );
}
