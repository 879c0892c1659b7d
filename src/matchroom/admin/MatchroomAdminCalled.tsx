/*
 * Tells the player that an admin has been called, for as long as the match's selected ticket is
 * open.
 */
import {useIntl} from 'react-intl';
import {useAppSelector} from '#/core/store/hooks';
import {sharedMessages} from '#/l10n/sharedMessages';
import {selectMatchActiveTicket} from '#/matchmaking/data/tickets/selectors';
import {MatchNotice} from '../shared/MatchNotice';
import type {WithMatchId} from '../shared/useMatchSelector';

export function MatchroomAdminCalled({matchId}: WithMatchId) {
  const {formatMessage} = useIntl();
  const ticket = useAppSelector(state => selectMatchActiveTicket(state, matchId));
  // A missing ticket also ends here, since `undefined` differs from `'open'`. `CallAdminButton`
  // only checks that a ticket exists.
  if (ticket?.status !== 'open') return null;
  return (
    <MatchNotice
      title={formatMessage(sharedMessages.waitingForAdmin)}
      subtitle={formatMessage(sharedMessages.waitingForAdminDescription)}
    />
  );
}
