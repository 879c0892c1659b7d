/*
 * Opens the screen for entering or reviewing a result, with a label that depends on whether a
 * proposal exists.
 */
import {useNavigation} from '@react-navigation/native';
import {useIntl} from 'react-intl';
import {sharedMessages} from '#/l10n/sharedMessages';
import {
  selectMatchManualResultIsSetByAdmin,
  selectMatchManualResultsProposalTeam,
} from '#/matchmaking/data/match/selectors';
import {useIsCaptain, useOwnFactionId} from '../shared/currentUserHooks';
import {NextStepButton} from '../shared/NextStepButton';
import {useMatchSelector, type WithMatchId} from '../shared/useMatchSelector';

/** The button with which a captain reports the result or reviews the opponent's proposal. */
export function ManualResultsActions({matchId}: WithMatchId) {
  const {formatMessage} = useIntl();
  const navigation = useNavigation();
  const isCaptain = useIsCaptain(matchId);
  const ownFactionId = useOwnFactionId(matchId);
  const isSetByAdmin = useMatchSelector(selectMatchManualResultIsSetByAdmin, matchId);
  const proposer = useMatchSelector(selectMatchManualResultsProposalTeam, matchId);
  // The check of `ownFactionId` also matters below: if it and the proposer were both undefined,
  // they would be equal and disable the button.
  if (!isCaptain || !ownFactionId || isSetByAdmin) return null;
  // Without a proposal, the button is enabled for entering a result. The opponent's proposal
  // changes its label, and the captain's own proposal also disables it.
  return (
    <NextStepButton
      testID="submitResult"
      disabled={proposer?.id === ownFactionId}
      onPress={() => navigation.navigate('SetResults', {matchId})}
    >
      {formatMessage(proposer ? sharedMessages.reviewResults : sharedMessages.setResult)}
    </NextStepButton>
  );
}
