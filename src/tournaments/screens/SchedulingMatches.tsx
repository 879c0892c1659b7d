import {useIntl} from 'react-intl';
import {useHasPassed} from '#/core/hooks/useHasPassed';
import {formatDate} from '#/l10n/dateTexts';
import {sharedMessages} from '#/l10n/sharedMessages';
import type {ByChampionship} from '#/tournaments/data/championship/types';
import {chooseFate} from '#/tournaments/joining/banner/status';
import {Muted} from '#/tournaments/joining/layout';
import {useDeadline, useEntry} from '#/tournaments/joining/useEntry';
import {CountDown} from '#/ui/countdown/CountDown';
import {EDGE} from '#/ui/loaded/edges';
import Text from '#/ui/text/Text';
import styled from '#/ui/theme/styled';
import {space} from '#/ui/theme/tokens';
import {useChampionship} from './useChampionship';

const Notice = styled.View`
  gap: ${space.xs};
  padding: 0 ${EDGE}px ${space.m};
`;

const centred = {textAlign: 'center'} as const;

/** "2D 5H 0M", and with seconds on the last day. */
export const writeTimeLeft = (days: number, hours: number, minutes: number, seconds: number) =>
  [
    days > 0 && `${days}D`,
    days + hours > 0 && `${hours}H`,
    days + hours + minutes > 0 && `${minutes}M`,
    days <= 0 && `${seconds}S`,
  ]
    .filter(Boolean)
    .join(' ');

function TimeLeft({start}: {start: number}) {
  const end = useDeadline(start);
  const hasStarted = useHasPassed(end);
  if (hasStarted) return null;

  return (
    <Text weight="bold" style={centred}>
      <CountDown endTime={end}>{writeTimeLeft}</CountDown>
    </Text>
  );
}

/** Tells whoever has joined when it begins, or that it begins without them. */
export function SchedulingMatches({championshipId}: ByChampionship) {
  const {formatMessage, locale} = useIntl();
  const start = useChampionship(championshipId)?.championshipStart;
  const {subscription} = useEntry(championshipId);
  if (!subscription || !start) return null;

  const fate = chooseFate(subscription.status);
  if (fate)
    return (
      <Notice>
        <Text style={centred}>{formatMessage(sharedMessages[fate])}</Text>
      </Notice>
    );
  return (
    <Notice>
      <Text style={centred}>
        {formatMessage(sharedMessages.tournamentStarts, {
          date: formatDate(start, 'dateAndTime', locale),
        })}
      </Text>
      <Muted style={centred}>{formatMessage(sharedMessages.matchesScheduled)}</Muted>
      <TimeLeft key={start} start={start} />
    </Notice>
  );
}
