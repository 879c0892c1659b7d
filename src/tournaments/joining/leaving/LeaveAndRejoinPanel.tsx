import {useIntl} from 'react-intl';
import {sharedMessages} from '#/l10n/sharedMessages';
import type {ByChampionship} from '#/tournaments/data/championship/types';
import {useHasReservedSlot, useIsTournamentFull} from '#/tournaments/data/joining/hooks';
import {WideButton} from '#/ui/buttons/WideButton';
import Heading from '#/ui/text/Heading';
import {useTeamBanner} from '../banner/context';
import {takesJoins} from '../join/rules';
import {Block, Muted, Surface} from '../layout';
import {useEntry} from '../useEntry';

/** Without a check-in, a team that signed up without a slot gets a free one only by joining anew. */
export function LeaveAndRejoinPanel({championshipId}: ByChampionship) {
  const {formatMessage} = useIntl();
  const {championship, isLeader, isPreRegistration} = useEntry(championshipId);
  const isFull = useIsTournamentFull(championshipId);
  const hasReservedSlot = useHasReservedSlot(championshipId);
  const {setCurrentBottomSheet} = useTeamBanner();
  if (!takesJoins(championship?.status) || championship?.checkinEnabled) return null;
  if (!isLeader || !isPreRegistration || isFull || hasReservedSlot) return null;
  return (
    <Block>
      <Surface>
        <Heading size={6}>{formatMessage(sharedMessages.leaveAndRejoinToPlay)}</Heading>
        <Muted>{formatMessage(sharedMessages.leaveTournamentAndRejoinToConfirm)}</Muted>
        <WideButton onPress={() => setCurrentBottomSheet('leave')}>
          {formatMessage(sharedMessages.leaveTournament)}
        </WideButton>
      </Surface>
    </Block>
  );
}
