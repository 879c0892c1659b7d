/*
 * Asks the player to confirm and then creates a ticket for the match. The button and the store are
 * linked through the ticket selector: as soon as it returns a ticket, the button is no longer
 * rendered.
 */
import {useIntl} from 'react-intl';
import {useAppSelector} from '#/core/store/hooks';
import {sharedMessages} from '#/l10n/sharedMessages';
import {useCreateTicket} from '#/matchmaking/data/tickets/hooks';
import {selectMatchActiveTicket} from '#/matchmaking/data/tickets/selectors';
import Button from '#/ui/buttons/Button';
import {useAlerts} from '#/ui/feedback/useAlerts';
import {sizing} from '#/ui/theme/tokens';
import type {WithMatchId} from '../shared/useMatchSelector';

/** Hidden while the match has an open ticket, because one call for an admin is enough. */
export function CallAdminButton({matchId}: WithMatchId) {
  const {formatMessage} = useIntl();
  const alerts = useAlerts();
  const ticket = useAppSelector(state => selectMatchActiveTicket(state, matchId));
  const {dispatchRequest: createTicket, isLoading} = useCreateTicket();
  // Must stay below the hooks, because React needs the same hooks to run on each render, with or
  // without a ticket.
  if (ticket) return null;

  const callAdmin = async () => {
    const isConfirmed = await alerts.confirm(
      formatMessage(sharedMessages.callAdmin),
      formatMessage(sharedMessages.callAdminDescription),
    );
    // Declining sends nothing. The request isn't awaited here; its progress reaches the button
    // through `isLoading`.
    if (isConfirmed) createTicket({matchGuid: matchId});
  };
  return (
    <Button style={{marginVertical: sizing(2)}} isLoading={isLoading} onPress={callAdmin}>
      {formatMessage(sharedMessages.callAdmin)}
    </Button>
  );
}
