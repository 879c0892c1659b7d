import {useIntl} from 'react-intl';
import {sharedMessages} from '#/l10n/sharedMessages';
import type {ByChampionship} from '#/tournaments/data/championship/types';
import {useHasReservedSlot, useIsTournamentFull} from '#/tournaments/data/joining/hooks';
import Panel from '#/ui/surfaces/Panel';
import {canStillEnter} from '../join/rules';
import {Block} from '../layout';
import {useEntry} from '../useEntry';

/** For who has no slot, where one may sign up without: a slot may still come free. */
export function TournamentFullPanel({championshipId}: ByChampionship) {
  const {formatMessage} = useIntl();
  const {championship, isPreRegistration} = useEntry(championshipId);
  const isFull = useIsTournamentFull(championshipId);
  const hasReservedSlot = useHasReservedSlot(championshipId);
  if (!canStillEnter(championship?.status) || !isFull || !isPreRegistration || hasReservedSlot)
    return null;
  return (
    <Block testID="TournamentFullPanel">
      <Panel
        variant="warning"
        title={formatMessage(sharedMessages.tournamentIsFull)}
        subtitle={formatMessage(
          championship?.checkinEnabled
            ? sharedMessages.checkInWhenSlotBecomesAvailable
            : sharedMessages.youCanPlayWhenASlotBecomesAvailable,
        )}
      />
    </Block>
  );
}
