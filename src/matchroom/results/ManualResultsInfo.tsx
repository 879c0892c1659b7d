import {useIntl} from 'react-intl';
import {sharedMessages} from '#/l10n/sharedMessages';
import {
  selectManualResultReviewEnd,
  selectMatchManualResultIsSetByAdmin,
  selectMatchManualResultsProposalTeam,
  selectMatchManualResultsReviewTeam,
} from '#/matchmaking/data/match/selectors';
import {Notice} from '../shared/Notice';
import {TimeLeft} from '../shared/TimeLeft';
import {type MatchProps, useOfMatch} from '../shared/useOfMatch';
import {useIsCaptain, useOwnFactionId} from '../shared/useOwnPart';

/** Tells a captain who has proposed a result, and who is to answer. */
export function ManualResultsInfo({matchId}: MatchProps) {
  const {formatMessage} = useIntl();
  const isCaptain = useIsCaptain(matchId);
  const ownFactionId = useOwnFactionId(matchId);
  const isBlocked = useOfMatch(selectMatchManualResultIsSetByAdmin, matchId);
  const proposer = useOfMatch(selectMatchManualResultsProposalTeam, matchId);
  const reviewer = useOfMatch(selectMatchManualResultsReviewTeam, matchId);
  const end = useOfMatch(selectManualResultReviewEnd, matchId);
  if (!isCaptain || isBlocked || !proposer) return null;

  if (proposer.id !== ownFactionId) {
    return (
      <Notice
        title={formatMessage(sharedMessages.manualResultsSubmittedBy, {name: proposer.name ?? ''})}
        subtitle={formatMessage(sharedMessages.manualResultsTimeLeftToReview)}
      >
        {end !== undefined && <TimeLeft end={end} />}
      </Notice>
    );
  }
  if (!reviewer) return null;
  return (
    <Notice
      title={formatMessage(sharedMessages.manualResultsSubmitted)}
      subtitle={formatMessage(sharedMessages.manualResultsWaitingForReview, {
        name: reviewer.name ?? '',
      })}
    />
  );
}
