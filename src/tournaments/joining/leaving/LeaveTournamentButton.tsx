/*
 * Shows a button that opens a confirmation sheet and, once the user confirms, withdraws the whole
 * team. Without a subscription, or when the tournament has finished, it renders nothing. Whether
 * the sheet is open is local state here, so this path doesn't depend on the team banner's context.
 */
import {useIntl} from 'react-intl';
import {sharedMessages} from '#/l10n/sharedMessages';
import {getMacroStatus} from '#/tournaments/data/championship/macroStatus';
import type {WithChampionshipId} from '#/tournaments/data/championship/types';
import {WideButton} from '#/ui/buttons/WideButton';
import {useToggle} from '#/ui/hooks/useToggle';
import {JoinSection} from '../layout';
import {useTournamentEntry} from '../useTournamentEntry';
import {isOnlyTeamMember, LeaveSheet} from './LeaveSheet';
import {useTournamentLeftSurvey} from './TournamentLeftSurveyProvider';
import {useLeaveChampionship} from './useLeaveChampionship';

export function LeaveTournamentButton({championshipId}: WithChampionshipId) {
  const {formatMessage} = useIntl();
  const {championship, subscription} = useTournamentEntry(championshipId);
  const {withdrawTeam, isLeaving} = useLeaveChampionship(championshipId);
  const survey = useTournamentLeftSurvey();
  const [isOpen, , open, close] = useToggle();
  if (!subscription || getMacroStatus(championship?.status) === 'finished') return null;

  async function leave() {
    // Close the sheet before the request starts. The progress then shows on the button behind it,
    // which gets `isLeaving`, while the sheet doesn't.
    close();
    // A failed withdrawal gives false, so the user isn't asked why they left a tournament that
    // they are still in.
    if (await withdrawTeam()) survey.open(championshipId);
  }

  return (
    <JoinSection>
      <WideButton color="alternative" isLoading={isLeaving} onPress={open}>
        {formatMessage(sharedMessages.leaveTournament)}
      </WideButton>
      <LeaveSheet
        isVisible={isOpen}
        onClose={close}
        onCancel={close}
        isAlone={isOnlyTeamMember(subscription)}
        label={formatMessage(sharedMessages.leave)}
        onLeave={leave}
      />
    </JoinSection>
  );
}
