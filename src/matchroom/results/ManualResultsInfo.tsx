/*
 * Chooses between two notices, depending on which faction made the proposal. The opponent's
 * proposal asks the captain to review it and shows the time left, while the captain's own names
 * the team that still has to respond. Nothing appears for other players, before a proposal exists
 * or after an admin has set the result.
 */
import {useIntl} from 'react-intl';
import {sharedMessages} from '#/l10n/sharedMessages';
import {
  selectManualResultReviewEnd,
  selectMatchManualResultIsSetByAdmin,
  selectMatchManualResultsProposalTeam,
  selectMatchManualResultsReviewTeam,
} from '#/matchmaking/data/match/selectors';
import {useIsCaptain, useOwnFactionId} from '../shared/currentUserHooks';
import {MatchNotice} from '../shared/MatchNotice';
import {TimeLeft} from '../shared/TimeLeft';
import {useMatchSelector, type WithMatchId} from '../shared/useMatchSelector';

/** Shows captains who has proposed a result and who has to review it. */
export function ManualResultsInfo({matchId}: WithMatchId) {
  const {formatMessage} = useIntl();
  const isCaptain = useIsCaptain(matchId);
  const ownFactionId = useOwnFactionId(matchId);
  const isSetByAdmin = useMatchSelector(selectMatchManualResultIsSetByAdmin, matchId);
  const proposer = useMatchSelector(selectMatchManualResultsProposalTeam, matchId);
  const reviewer = useMatchSelector(selectMatchManualResultsReviewTeam, matchId);
  // Compared with undefined below, so that an end time of 0 would still be displayed.
  const endTime = useMatchSelector(selectManualResultReviewEnd, matchId);
  if (!isCaptain || isSetByAdmin || !proposer) return null;

  if (proposer.id !== ownFactionId) {
    return (
      <MatchNotice
        title={formatMessage(sharedMessages.manualResultsSubmittedBy, {name: proposer.name ?? ''})}
        subtitle={formatMessage(sharedMessages.manualResultsTimeLeftToReview)}
      >
        {endTime !== undefined && <TimeLeft endTime={endTime} />}
      </MatchNotice>
    );
  }
  // From here on, the proposal is the captain's own. The notice needs the reviewing team's name,
  // so it is left out without one.
  if (!reviewer) return null;
  return (
    <MatchNotice
      title={formatMessage(sharedMessages.manualResultsSubmitted)}
      subtitle={formatMessage(sharedMessages.manualResultsWaitingForReview, {
        name: reviewer.name ?? '',
      })}
    />
  );
}
