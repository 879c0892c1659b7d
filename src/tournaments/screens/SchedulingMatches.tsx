/*
 * Renders a centered notice for a user with an entry in the championship. `SchedulingMatches`
 * chooses between the entry's final status and the start date. In the second case, `TimeLeft` adds
 * a countdown, whose remaining time `formatTimeLeft` turns into text.
 */
import {useIntl} from 'react-intl';
import {useDeadlineOnDevice} from '#/core/hooks/useDeadlineOnDevice';
import {useHasTimePassed} from '#/core/hooks/useHasTimePassed';
import {formatDate} from '#/l10n/dateTexts';
import {sharedMessages} from '#/l10n/sharedMessages';
import type {WithChampionshipId} from '#/tournaments/data/championship/types';
import {getFinalStatus} from '#/tournaments/joining/banner/status';
import {MutedText} from '#/tournaments/joining/layout';
import {useTournamentEntry} from '#/tournaments/joining/useTournamentEntry';
import {SCREEN_PADDING} from '#/ui/async/screenPadding';
import {CountDown} from '#/ui/countdown/CountDown';
import Text from '#/ui/text/Text';
import styled from '#/ui/theme/styled';
import {space} from '#/ui/theme/tokens';
import {useChampionship} from './useChampionship';

const NoticeContainer = styled.View`
  gap: ${space.xs};
  padding: 0 ${SCREEN_PADDING}px ${space.m};
`;

const centeredStyle = {textAlign: 'center'} as const;

/** Formats a duration such as "2D 5H 0M", or "5H 0M 9S" on the last day. */
export const formatTimeLeft = (days: number, hours: number, minutes: number, seconds: number) =>
  [
    days > 0 && `${days}D`,
    days + hours > 0 && `${hours}H`,
    days + hours + minutes > 0 && `${minutes}M`,
    days <= 0 && `${seconds}S`,
  ]
    .filter(Boolean)
    .join(' ');

/**
 * A separate component, because its hooks need a start time, which the parent might not have. The
 * parent passes the start as the key, too, so a rescheduled tournament gets a new countdown. Once
 * the time has passed, the line disappears.
 */
function TimeLeft({start}: {start: number}) {
  const end = useDeadlineOnDevice(start);
  const hasStarted = useHasTimePassed(end);
  if (hasStarted) return null;

  return (
    <Text weight="bold" style={centeredStyle}>
      <CountDown endTime={end}>{formatTimeLeft}</CountDown>
    </Text>
  );
}

/** Tells participants when the tournament starts, or that their team no longer takes part. */
export function SchedulingMatches({championshipId}: WithChampionshipId) {
  const {formatMessage, locale} = useIntl();
  const start = useChampionship(championshipId)?.championshipStart;
  const {subscription} = useTournamentEntry(championshipId);
  // Covers users without an entry as well as a championship that hasn't loaded or has no start.
  if (!subscription || !start) return null;

  // Checked before the date, so a team that is out doesn't see a countdown. The result is also the
  // key of the message.
  const finalStatus = getFinalStatus(subscription.status);
  if (finalStatus)
    return (
      <NoticeContainer>
        <Text style={centeredStyle}>{formatMessage(sharedMessages[finalStatus])}</Text>
      </NoticeContainer>
    );
  // The date stays visible after the start; only the countdown below it goes away.
  return (
    <NoticeContainer>
      <Text style={centeredStyle}>
        {formatMessage(sharedMessages.tournamentStarts, {
          date: formatDate(start, 'dateAndTime', locale),
        })}
      </Text>
      <MutedText style={centeredStyle}>{formatMessage(sharedMessages.matchesScheduled)}</MutedText>
      <TimeLeft key={start} start={start} />
    </NoticeContainer>
  );
}
