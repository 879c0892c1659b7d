import {useIntl} from 'react-intl';
import {View} from 'react-native';
import {sharedMessages} from '#/l10n/sharedMessages';
import type {WithChampionshipId} from '#/tournaments/data/championship/types';
import {useHasReservedSlot, useIsTournamentFull} from '#/tournaments/data/joining/hooks';
import Text from '#/ui/text/Text';
import styled from '#/ui/theme/styled';
import {alert, premium, sizing, space} from '#/ui/theme/tokens';
import {isCheckInDue} from '../checkin/useCheckin';
import {canStillJoin} from '../join/rules';
import {MutedText, Row} from '../layout';
import {useTournamentEntry} from '../useTournamentEntry';
import {useTeamBanner} from './context';
import {getFinalStatus, getTeamStatusKey, isInPlay} from './status';

const Dot = styled.View<{$isReady: boolean}>`
  width: ${space.s};
  height: ${space.s};
  border-radius: ${space.xs};
  background-color: ${({$isReady, ...props}) => ($isReady ? premium : alert).enabled(props)};
`;

/** Returns what the team must do next, or undefined if there is nothing to do. */
function useGetTeamStatusMessage(championshipId: string): string | undefined {
  const {formatMessage} = useIntl();
  const {championship, subscription, isLeader, isPreRegistration} =
    useTournamentEntry(championshipId);
  // Count the players that the panel shows, because `subscription` can still list players who have
  // left.
  const {currentRoster = [], rosterSize} = useTeamBanner();
  const messageKey = getTeamStatusKey({
    arePlayersRequired: currentRoster.length < rosterSize,
    isPreRegistration,
    isFull: useIsTournamentFull(championshipId),
    hasReservedSlot: useHasReservedSlot(championshipId),
    isCheckInDue: isCheckInDue({championship, subscription}),
    isRegistered: subscription?.status === 'registered',
    isLeader,
  });
  // The organizer can reduce the team size after a team is complete. The server then rejects the
  // check-in.
  if (rosterSize && currentRoster.length > rosterSize) {
    const count = currentRoster.length;
    return formatMessage(sharedMessages.selectedOutOf, {count, total: rosterSize});
  }
  if (messageKey !== 'xPlayersRequiredDescription')
    return messageKey && formatMessage(sharedMessages[messageKey]);
  return formatMessage(sharedMessages[messageKey], {number: rosterSize});
}

/** Shows whether the team is ready to play and, if it isn't, what it must do next. */
export function PlayersRequiredPanel({
  championshipId,
  membersHaveError,
}: WithChampionshipId & {membersHaveError: boolean}) {
  const {formatMessage} = useIntl();
  const {championship, subscription} = useTournamentEntry(championshipId);
  const teamStatus = subscription?.status;
  const tournamentStatus = championship?.status;
  const finalStatus = getFinalStatus(teamStatus, tournamentStatus);
  const nextStep = useGetTeamStatusMessage(championshipId);
  const isNextStepShown = !finalStatus && canStillJoin(tournamentStatus);
  const isReady =
    !finalStatus && (isInPlay(teamStatus, tournamentStatus) || (!nextStep && !membersHaveError));
  return (
    <View style={{gap: sizing(1)}}>
      <Row>
        <Dot $isReady={isReady} />
        <Text weight="bold">
          {formatMessage(sharedMessages[finalStatus ?? (isReady ? 'ready' : 'notReady')])}
        </Text>
      </Row>
      {isNextStepShown && nextStep && <MutedText>{nextStep}</MutedText>}
    </View>
  );
}
