import type {ReactNode} from 'react';
import {useIntl} from 'react-intl';
import {clientTimeNow} from '#/core/time/clock';
import {clockText} from '#/core/time/durations';
import {sharedMessages} from '#/l10n/sharedMessages';
import {
  selectCaptainPickTurnEnd,
  selectMatchCaptainPickCurrentPickingFaction,
  selectMatchCaptainPickStep,
  selectMatchState,
  selectMatchTeams,
  selectTimeToConnectEnd,
} from '#/matchmaking/data/match/selectors';
import {MatchState} from '#/matchmaking/data/match/types';
import {selectConditions, selectVoteTurnEnd} from '#/matchmaking/data/votes/selectors';
import {CountDown} from '#/ui/countdown/CountDown';
import {useSpoken} from '#/ui/hooks/useSpoken';
import {EDGE} from '#/ui/loaded/edges';
import Heading from '#/ui/text/Heading';
import Text from '#/ui/text/Text';
import {useTitleCase} from '#/ui/text/useTitleCase';
import styled from '#/ui/theme/styled';
import {primary, space, theme, white} from '#/ui/theme/tokens';
import {type MatchProps, useOfMatch} from '../shared/useOfMatch';

const Strip = styled.View<{$isUrgent: boolean}>`
  flex-direction: row;
  align-items: center;
  gap: ${space.s};
  padding: ${space.s} ${EDGE}px;
  background-color: ${({$isUrgent, ...props}) => ($isUrgent ? primary.enabled : theme.alt1)(props)};
`;
const Words = styled.View`
  flex: 1;
`;
const Title = (props: {children: ReactNode}) => (
  <Text size="large" weight="bold" style={useTitleCase()} {...props} />
);
const Detail = styled(Text)`
  color: ${white.highEmphasis};
`;
const Digits = styled(Heading).attrs({size: 5})`
  font-variant: tabular-nums;
`;

interface BannerProps {
  title: string;
  subtitle: string;
  isUrgent?: boolean;
  endTime?: number;
  /** A new one is said even if it reads like the last. */
  turn?: string | number;
}

function Banner({title, subtitle, isUrgent = false, endTime, turn}: BannerProps) {
  useSpoken(`${title}, ${subtitle}`, turn);
  return (
    <Strip $isUrgent={isUrgent}>
      <Words accessible>
        <Title>{title}</Title>
        <Detail>{subtitle}</Detail>
      </Words>
      <CountDown endTime={endTime}>
        {(_days, _hours, minutes, seconds) => <Digits>{clockText(minutes, seconds)}</Digits>}
      </CountDown>
    </Strip>
  );
}

function PickBanner({matchId}: MatchProps) {
  const {formatMessage} = useIntl();
  const teams = useOfMatch(selectMatchTeams, matchId);
  const turn = useOfMatch(selectMatchCaptainPickCurrentPickingFaction, matchId);
  const step = useOfMatch(selectMatchCaptainPickStep, matchId);
  const end = useOfMatch(selectCaptainPickTurnEnd, matchId);
  if (!teams || !turn) return null;
  return (
    <Banner
      turn={step}
      title={formatMessage(sharedMessages.team)}
      subtitle={formatMessage(sharedMessages.teamTurnToPick, {team: teams[turn]?.name ?? ''})}
      endTime={end !== undefined && end > clientTimeNow() ? end : undefined}
    />
  );
}

function VoteBanner({matchId}: MatchProps) {
  const {formatMessage} = useIntl();
  const teams = useOfMatch(selectMatchTeams, matchId);
  const conditions = useOfMatch(selectConditions, matchId);
  const end = useOfMatch(selectVoteTurnEnd, matchId);
  if (!teams || !conditions?.turn_to_vote) return null;
  const {ticket, round, action, turn_to_vote: turn} = conditions;
  const message = action === 'pick' ? sharedMessages.teamTurnToPick : sharedMessages.teamTurnToDrop;
  return (
    <Banner
      turn={`${ticket} ${round}`}
      title={formatMessage(sharedMessages.voting)}
      subtitle={formatMessage(message, {team: teams[turn]?.name ?? ''})}
      endTime={end}
    />
  );
}

function ReadyBanner({matchId}: MatchProps) {
  const {formatMessage} = useIntl();
  const end = useOfMatch(selectTimeToConnectEnd, matchId);
  return (
    <Banner
      isUrgent
      title={formatMessage(sharedMessages.ready)}
      subtitle={formatMessage(sharedMessages.timeToConnect)}
      endTime={end}
    />
  );
}

/** Whose turn it is, or that it is time to connect, and for how long. */
export function MatchroomBanner({matchId}: MatchProps) {
  const state = useOfMatch(selectMatchState, matchId);
  if (state === MatchState.CaptainPick) return <PickBanner matchId={matchId} />;
  if (state === MatchState.Voting) return <VoteBanner matchId={matchId} />;
  return state === MatchState.Ready ? <ReadyBanner matchId={matchId} /> : null;
}
