import {useEffect} from 'react';
import {useIntl} from 'react-intl';
import {useAppDispatch, useAppSelector} from '#/core/store/hooks';
import {getTime} from '#/core/time/serverTime';
import {sharedMessages} from '#/l10n/sharedMessages';
import {useAcceptChampionshipJoinQueueMatch} from '#/tournaments/data/joinQueue/hooks';
import {
  hasAcceptedProposal,
  selectJoinQueueMatch,
  selectProposalEnd,
} from '#/tournaments/data/joinQueue/selectors';
import {WideButton} from '#/ui/buttons/WideButton';
import {useGoBack, useGoBackWhen} from '#/ui/header/useGoBack';
import {CheckinPage} from './CheckinPage';
import {CheckinRoster} from './CheckinRoster';

interface Props {
  championshipId: string;
  userId: string;
  hasOpenedItself: boolean;
}

/** The page on which the player accepts a team that a tournament's queue has proposed. */
export function ProposedTeam({championshipId, userId, hasOpenedItself}: Props) {
  const {formatMessage} = useIntl();
  const goBack = useGoBack();
  const proposal = useAppSelector(state => selectJoinQueueMatch(state, {championshipId}));
  const endTime = useAppSelector(state => selectProposalEnd(state, {championshipId}));
  const {dispatchRequest: accept, isLoading} = useAcceptChampionshipJoinQueueMatch();
  const dispatch = useAppDispatch();
  // Compare the phone's clock with the server's again. Otherwise, the countdown would be wrong
  // after the user has changed the phone's clock.
  useEffect(() => {
    void dispatch(getTime(undefined, {force: true}));
  }, [dispatch]);
  // Close the page when the proposal is removed from the store, because it has then expired or its
  // outcome is known.
  useGoBackWhen(!proposal);

  const userResponses = Object.values(proposal?.usersResponse ?? {});
  const name = proposal?.championshipName;
  return (
    <CheckinPage
      title={formatMessage(sharedMessages.teamReady)}
      name={typeof name === 'string' ? name : undefined}
      hasOpenedItself={hasOpenedItself}
      isWaiting={!proposal?.matchAccepted}
      endTime={endTime}
      onClose={goBack}
    >
      {proposal &&
        (hasAcceptedProposal(proposal, userId) ? (
          <CheckinRoster
            totalCheckedIn={userResponses.filter(response => response === true).length}
            totalPlayers={userResponses.length}
          />
        ) : (
          <WideButton
            isLoading={isLoading}
            onPress={() => accept({championshipId, queueMatchId: proposal.id})}
          >
            {formatMessage(sharedMessages.accept)}
          </WideButton>
        ))}
    </CheckinPage>
  );
}
