/*
 * Renders a card that suggests leaving and joining again, or nothing if one of its conditions
 * isn't met. The card sends no request itself. Its button only sets the current bottom sheet in
 * the team banner's context to `leave`, and the sheet that belongs to this value asks for
 * confirmation.
 */
import {useIntl} from 'react-intl';
import {sharedMessages} from '#/l10n/sharedMessages';
import type {WithChampionshipId} from '#/tournaments/data/championship/types';
import {useHasReservedSlot, useIsTournamentFull} from '#/tournaments/data/joining/hooks';
import {WideButton} from '#/ui/buttons/WideButton';
import Heading from '#/ui/text/Heading';
import {useTeamBanner} from '../banner/context';
import {isOpenForJoining} from '../join/rules';
import {JoinCard, JoinSection, MutedText} from '../layout';
import {useTournamentEntry} from '../useTournamentEntry';

/**
 * Tells a captain without a slot to leave and rejoin. If a tournament has no check-in, that is the
 * only way to get a slot that has become free.
 */
export function LeaveAndRejoinPanel({championshipId}: WithChampionshipId) {
  const {formatMessage} = useIntl();
  const {championship, isLeader, isPreRegistration} = useTournamentEntry(championshipId);
  const isFull = useIsTournamentFull(championshipId);
  const hasReservedSlot = useHasReservedSlot(championshipId);
  const {setCurrentBottomSheet} = useTeamBanner();
  // A championship that hasn't loaded has no status and so counts as not open. These returns must
  // stay below the hooks, because React needs the same hooks to run in each render.
  if (!isOpenForJoining(championship?.status) || championship?.checkinEnabled) return null;
  // While the tournament is full, there is no free slot to rejoin for, and a team with a reserved
  // slot would gain nothing by leaving.
  if (!isLeader || !isPreRegistration || isFull || hasReservedSlot) return null;
  return (
    <JoinSection>
      <JoinCard>
        <Heading size={6}>{formatMessage(sharedMessages.leaveAndRejoinToPlay)}</Heading>
        <MutedText>{formatMessage(sharedMessages.leaveTournamentAndRejoinToConfirm)}</MutedText>
        <WideButton onPress={() => setCurrentBottomSheet('leave')}>
          {formatMessage(sharedMessages.leaveTournament)}
        </WideButton>
      </JoinCard>
    </JoinSection>
  );
}
