/*
 * Renders one warning panel, or nothing, from the state of the tournament and of the user's slot.
 * The conditions come from separate hooks, which all run before the early return as React
 * requires.
 */
import {useIntl} from 'react-intl';
import {sharedMessages} from '#/l10n/sharedMessages';
import type {WithChampionshipId} from '#/tournaments/data/championship/types';
import {useHasReservedSlot, useIsTournamentFull} from '#/tournaments/data/joining/hooks';
import Panel from '#/ui/surfaces/Panel';
import {canStillJoin} from '../join/rules';
import {JoinSection} from '../layout';
import {useTournamentEntry} from '../useTournamentEntry';

/**
 * Tells players without a reserved slot that the tournament is full, but that a slot might still
 * become free. This is possible only with pre-registration.
 */
export function TournamentFullPanel({championshipId}: WithChampionshipId) {
  const {formatMessage} = useIntl();
  const {championship, isPreRegistration} = useTournamentEntry(championshipId);
  const isFull = useIsTournamentFull(championshipId);
  const hasReservedSlot = useHasReservedSlot(championshipId);
  // One failed condition is enough to hide the panel. A user with a reserved slot, for example,
  // sees nothing even if the tournament is full.
  if (!canStillJoin(championship?.status) || !isFull || !isPreRegistration || hasReservedSlot)
    return null;
  // The subtitle depends on check-in: if it is enabled, a free slot must first be claimed by
  // checking in.
  return (
    <JoinSection testID="TournamentFullPanel">
      <Panel
        variant="warning"
        title={formatMessage(sharedMessages.tournamentIsFull)}
        subtitle={formatMessage(
          championship?.checkinEnabled
            ? sharedMessages.checkInWhenSlotBecomesAvailable
            : sharedMessages.youCanPlayWhenASlotBecomesAvailable,
        )}
      />
    </JoinSection>
  );
}
