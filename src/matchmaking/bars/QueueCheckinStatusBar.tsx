/*
 * Shows a proposed team with the time left to accept it. The proposal and its end come from the
 * store by championship ID. Pressing the bar opens the check-in, while the button accepts
 * directly, as long as this player hasn't accepted yet.
 */
import {useIntl} from 'react-intl';
import {selectCurrentUserId} from '#/auth/currentUser/account';
import {useAppSelector} from '#/core/store/hooks';
import {formatTime} from '#/core/time/durations';
import {sharedMessages} from '#/l10n/sharedMessages';
import {openCheckin} from '#/navigation/openMatch';
import {useAcceptChampionshipJoinQueueMatch} from '#/tournaments/data/joinQueue/hooks';
import {
  hasAcceptedProposal,
  selectJoinQueueMatch,
  selectProposalEnd,
} from '#/tournaments/data/joinQueue/selectors';
import Button from '#/ui/buttons/Button';
import {MinuteCountdown} from './MinuteCountdown';
import {StatusBarRow} from './StatusBarRow';

/**
 * The status bar that is shown after a tournament's queue has proposed a team to the player. Each
 * player of this team has to accept.
 */
export function QueueCheckinStatusBar({championshipId}: {championshipId: string}) {
  const {formatMessage} = useIntl();
  const userId = useAppSelector(selectCurrentUserId);
  const proposal = useAppSelector(state => selectJoinQueueMatch(state, {championshipId}));
  // Without an end time, the bar has no subtitle but can still be pressed.
  const endTime = useAppSelector(state => selectProposalEnd(state, {championshipId}));
  // `isLoading` belongs to the request, whereas the button disappears once the proposal in the
  // store counts as accepted by this user. `StatusBarRow` then shows its arrow, because `control`
  // is undefined and `onPress` is set.
  const {dispatchRequest: accept, isLoading} = useAcceptChampionshipJoinQueueMatch();
  return (
    <StatusBarRow
      title={formatMessage(sharedMessages.teamReady)}
      subtitle={endTime ? <MinuteCountdown endTime={endTime} format={formatTime} /> : undefined}
      onPress={() => openCheckin({championshipId})}
      control={
        userId && proposal && !hasAcceptedProposal(proposal, userId) ? (
          <Button
            variant="outline"
            color="colorless"
            isLoading={isLoading}
            onPress={() => accept({championshipId, queueMatchId: proposal.id})}
          >
            {formatMessage(sharedMessages.accept)}
          </Button>
        ) : undefined
      }
    />
  );
}
