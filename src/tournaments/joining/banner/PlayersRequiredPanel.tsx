import {useIntl} from 'react-intl';
import {View} from 'react-native';
import {sharedMessages} from '#/l10n/sharedMessages';
import type {ByChampionship} from '#/tournaments/data/championship/types';
import {
  useHasReservedSlot,
  useIsTournamentFull,
  usePlayersRequiredRequirement,
} from '#/tournaments/data/joining/hooks';
import Text from '#/ui/text/Text';
import styled from '#/ui/theme/styled';
import {alert, premium, sizing, space} from '#/ui/theme/tokens';
import {isCheckInDue} from '../checkin/useCheckin';
import {Muted, Row} from '../layout';
import {useEntry} from '../useEntry';
import {chooseFate, chooseTeamStatus} from './status';

const Dot = styled.View<{$isReady: boolean}>`
  width: ${space.s};
  height: ${space.s};
  border-radius: ${space.xs};
  background-color: ${({$isReady, ...props}) => ($isReady ? premium : alert).enabled(props)};
`;

function useGetTeamStatusMessage(championshipId: string): string | undefined {
  const {formatMessage} = useIntl();
  const {championship, subscription, isLeader, isPreRegistration} = useEntry(championshipId);
  const {arePlayersRequired, totalPlayersRequired} = usePlayersRequiredRequirement({
    championshipId,
  });
  const status = chooseTeamStatus({
    arePlayersRequired: Boolean(arePlayersRequired),
    isPreRegistration,
    isFull: useIsTournamentFull(championshipId),
    hasReservedSlot: useHasReservedSlot(championshipId),
    isCheckInDue: isCheckInDue({championship, subscription}),
    isRegistered: subscription?.status === 'registered',
    isLeader,
  });
  if (status !== 'xPlayersRequiredDescription')
    return status && formatMessage(sharedMessages[status]);
  return formatMessage(sharedMessages[status], {number: totalPlayersRequired});
}

export function PlayersRequiredPanel({
  championshipId,
  membersHaveError,
}: ByChampionship & {membersHaveError: boolean}) {
  const {formatMessage} = useIntl();
  const fate = chooseFate(useEntry(championshipId).subscription?.status);
  const toDo = useGetTeamStatusMessage(championshipId);
  const message = fate ? undefined : toDo;
  const isReady = !fate && !message && !membersHaveError;
  return (
    <View style={{gap: sizing(1)}}>
      <Row>
        <Dot $isReady={isReady} />
        <Text weight="bold">
          {formatMessage(sharedMessages[fate ?? (isReady ? 'ready' : 'notReady')])}
        </Text>
      </Row>
      {message && <Muted>{message}</Muted>}
    </View>
  );
}
