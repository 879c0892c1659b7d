import {useIntl} from 'react-intl';
import {useAppSelector} from '#/core/store/hooks';
import {sharedMessages} from '#/l10n/sharedMessages';
import {selectMatchActiveTicket} from '#/matchmaking/data/tickets/selectors';
import {Notice} from '../shared/Notice';
import type {MatchProps} from '../shared/useOfMatch';

export function MatchroomAdminCalled({matchId}: MatchProps) {
  const {formatMessage} = useIntl();
  const ticket = useAppSelector(state => selectMatchActiveTicket(state, matchId));
  if (ticket?.status !== 'open') return null;
  return (
    <Notice
      title={formatMessage(sharedMessages.waitingForAdmin)}
      subtitle={formatMessage(sharedMessages.waitingForAdminDescription)}
    />
  );
}
