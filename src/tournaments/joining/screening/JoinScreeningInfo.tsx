/*
 * Shows a joined player one panel about the screening: a call to complete the steps, a success
 * message, or a note that teammates are still missing. The user's own progress is judged first,
 * and the team counts only after that.
 */
import {useNavigation} from '@react-navigation/native';
import {useIntl} from 'react-intl';
import {sharedMessages} from '#/l10n/sharedMessages';
import type {WithChampionshipId} from '#/tournaments/data/championship/types';
import Panel from '#/ui/surfaces/Panel';
import {canStillJoin} from '../join/rules';
import {JoinSection} from '../layout';
import {useTournamentEntry} from '../useTournamentEntry';
import {useScreening} from './useScreening';

/**
 * Shows whether the user and their team have completed the screening, that is, the steps that the
 * organizer requires before players can play.
 */
export function JoinScreeningInfo({championshipId}: WithChampionshipId) {
  const {formatMessage} = useIntl();
  const navigation = useNavigation();
  const {championship, subscription} = useTournamentEntry(championshipId);
  const {screeningId, progress} = useScreening(championshipId);
  // Without an entry, or with the screening switched off, there is nothing to report.
  if (!subscription || !screeningId || !championship?.screening?.enabled) return null;

  const isDone = Boolean(progress?.completed);
  const memberCount = subscription.team?.members?.length ?? 0;
  // With 5 members and 4 completed screenings, or no list of them yet, the team is still waiting.
  // A team of one or an unknown member list never waits.
  const isWaitingForTeam =
    isDone && memberCount > 1 && memberCount !== subscription.screeningsCompleted?.length;
  // Once joining is closed, only a finished screening is still shown, since nobody could act on
  // the other two panels.
  if ((!isDone || isWaitingForTeam) && !canStillJoin(championship.status)) return null;
  return (
    <JoinSection>
      {isWaitingForTeam ? (
        <Panel title={formatMessage(sharedMessages.teamNotCompletedScreening)} />
      ) : (
        <Panel
          compact
          variant={isDone ? 'success' : 'default'}
          title={formatMessage(
            isDone ? sharedMessages.joinScreeningDone : sharedMessages.joinScreeningNotification,
          )}
          buttonVariant="filled"
          buttonTitle={formatMessage(isDone ? sharedMessages.view : sharedMessages.complete)}
          onActionPress={() =>
            navigation.navigate('JoinScreeningSteps', {championshipId, isViewOnly: isDone})
          }
        />
      )}
    </JoinSection>
  );
}
