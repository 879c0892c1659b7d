import type {ReactNode} from 'react';
import {createContext, use, useEffect, useEffectEvent, useState} from 'react';
import {useIntl} from 'react-intl';
import {UserParticipationChangedEvent} from '#/analytics/events/actions';
import {Analytics} from '#/analytics/tracker/Analytics';
import {selectCurrentUserId} from '#/auth/currentUser/account';
import {cacheFeedbackModal, selectHasTournamentFeedbackAsked} from '#/core/memory/cacheComponents';
import {useAppDispatch, useAppSelector} from '#/core/store/hooks';
import {clientTimeNow} from '#/core/time/clock';
import {IN_MILLISECONDS} from '#/core/time/units';
import {sharedMessages} from '#/l10n/sharedMessages';
import {useFocusedRouteName} from '#/navigation/useFocusedRouteName';
import type {WithChampionshipId} from '#/tournaments/data/championship/types';
import {useModal} from '#/ui/feedback/useModal';
import {TournamentLeftSurvey} from './TournamentLeftSurvey';

const SURVEY_DELAY_MS = 2000;

const TournamentLeftSurveyContext = createContext({open(_championshipId: string): void {}});

export const useTournamentLeftSurvey = () => use(TournamentLeftSurveyContext);

/**
 * Asks players why they left a tournament, at most once a day for each tournament. The survey is
 * part of the app's root, because players can open another screen before it appears.
 */
export function TournamentLeftSurveyProvider({children}: {children: ReactNode}) {
  const [leftTournament, setLeftTournament] = useState<WithChampionshipId>();
  const userId = useAppSelector(selectCurrentUserId);
  // Don't show the survey to the next user if this user has signed out.
  if (leftTournament && !userId) setLeftTournament(undefined);
  return (
    <TournamentLeftSurveyContext
      value={{open: championshipId => setLeftTournament({championshipId})}}
    >
      {children}
      {leftTournament && (
        <SurveyOpener
          {...leftTournament}
          userId={userId}
          onDone={() => setLeftTournament(undefined)}
        />
      )}
    </TournamentLeftSurveyContext>
  );
}

/**
 * Opens the survey after a short delay, once no other modal is open. Never covers a found match or
 * a match room, because players have little time there.
 */
function SurveyOpener({
  championshipId,
  userId,
  onDone,
}: WithChampionshipId & {userId?: string; onDone: () => void}) {
  const {formatMessage} = useIntl();
  const dispatch = useAppDispatch();
  const modal = useModal();
  const lastAskedAt = useAppSelector(state =>
    selectHasTournamentFeedbackAsked(state, {championshipId}),
  );

  function submitAnswer(reason?: string) {
    Analytics.track(
      UserParticipationChangedEvent({userId, entityId: championshipId, action: 'leave', reason}),
    );
    modal.close();
  }

  const openSurvey = useEffectEvent(() => {
    onDone();
    if (lastAskedAt && clientTimeNow() - lastAskedAt <= IN_MILLISECONDS.ONE_DAY) return;
    dispatch(cacheFeedbackModal({championshipId}));
    modal.open({
      title: formatMessage(sharedMessages.feedback),
      content: <TournamentLeftSurvey onAnswer={submitAnswer} />,
      showCloseButton: true,
      onCloseButtonPress: submitAnswer,
      onBackdropPress: submitAnswer,
    });
  });
  const routeName = useFocusedRouteName();
  const mustWait = modal.isOpen || routeName === 'MatchCheckin' || routeName === 'Matchroom';
  useEffect(() => {
    if (mustWait) return;
    const timer = setTimeout(() => openSurvey(), SURVEY_DELAY_MS);
    return () => clearTimeout(timer);
  }, [mustWait]);
  return null;
}
