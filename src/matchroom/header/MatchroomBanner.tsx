import type {ReactNode} from 'react';
import {useIntl} from 'react-intl';
import {clientTimeNow} from '#/core/time/clock';
import {formatTimeParts} from '#/core/time/durations';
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
import {
  selectConditions,
  selectIsVotingComplete,
  selectVoteTurnEnd,
} from '#/matchmaking/data/votes/selectors';
import {SCREEN_PADDING} from '#/ui/async/screenPadding';
import {accessibleOnIos} from '#/ui/controls/getLabelProps';
import {CountDown} from '#/ui/countdown/CountDown';
import {useScreenReaderAnnouncement} from '#/ui/hooks/useScreenReaderAnnouncement';
import Heading from '#/ui/text/Heading';
import Text from '#/ui/text/Text';
import {useTitleCaseStyle} from '#/ui/text/useTitleCaseStyle';
import styled from '#/ui/theme/styled';
import {primary, space, theme, white} from '#/ui/theme/tokens';
import {useMatchSelector, type WithMatchId} from '../shared/useMatchSelector';

const BannerContainer = styled.View<{$isUrgent: boolean}>`
  flex-direction: row;
  align-items: center;
  gap: ${space.s};
  padding: ${space.s} ${SCREEN_PADDING}px;
  background-color: ${({$isUrgent, ...props}) => ($isUrgent ? primary.enabled : theme.alt1)(props)};
`;
const BannerTexts = styled.View`
  flex: 1;
`;
const Title = (props: {children: ReactNode}) => (
  <Text size="large" weight="bold" style={useTitleCaseStyle()} {...props} />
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
  /** A new value repeats the screen reader announcement, even if the text is the same. */
  announcementKey?: string | number;
}

function Banner({title, subtitle, isUrgent = false, endTime, announcementKey}: BannerProps) {
  useScreenReaderAnnouncement(`${title}, ${subtitle}`, announcementKey);
  return (
    // If only the texts were accessible, VoiceOver could lose its place whenever the time changes.
    <BannerContainer $isUrgent={isUrgent} {...accessibleOnIos}>
      <BannerTexts accessible>
        <Title>{title}</Title>
        <Detail>{subtitle}</Detail>
      </BannerTexts>
      <CountDown endTime={endTime}>
        {(_days, _hours, minutes, seconds) => <Digits>{formatTimeParts(minutes, seconds)}</Digits>}
      </CountDown>
    </BannerContainer>
  );
}

function PickBanner({matchId}: WithMatchId) {
  const {formatMessage} = useIntl();
  const teams = useMatchSelector(selectMatchTeams, matchId);
  const pickingFactionKey = useMatchSelector(selectMatchCaptainPickCurrentPickingFaction, matchId);
  const step = useMatchSelector(selectMatchCaptainPickStep, matchId);
  const endTime = useMatchSelector(selectCaptainPickTurnEnd, matchId);
  if (!teams || !pickingFactionKey) return null;
  const hasTimeLeft = endTime !== undefined && endTime > clientTimeNow();
  return (
    <Banner
      announcementKey={step}
      title={formatMessage(sharedMessages.team)}
      subtitle={formatMessage(sharedMessages.teamTurnToPick, {
        team: teams[pickingFactionKey]?.name ?? '',
      })}
      endTime={hasTimeLeft ? endTime : undefined}
    />
  );
}

function VoteBanner({matchId}: WithMatchId) {
  const {formatMessage} = useIntl();
  const teams = useMatchSelector(selectMatchTeams, matchId);
  const conditions = useMatchSelector(selectConditions, matchId);
  const isComplete = useMatchSelector(selectIsVotingComplete, matchId);
  const endTime = useMatchSelector(selectVoteTurnEnd, matchId);
  // After the last choice, the conditions can still name a next turn, which never comes.
  if (!teams || !conditions?.turn_to_vote || isComplete) return null;
  const {ticket, round, action, turn_to_vote: votingFactionKey} = conditions;
  const message = action === 'pick' ? sharedMessages.teamTurnToPick : sharedMessages.teamTurnToDrop;
  return (
    <Banner
      announcementKey={`${ticket} ${round}`}
      title={formatMessage(sharedMessages.voting)}
      subtitle={formatMessage(message, {team: teams[votingFactionKey]?.name ?? ''})}
      endTime={endTime}
    />
  );
}

function ReadyBanner({matchId}: WithMatchId) {
  const {formatMessage} = useIntl();
  const endTime = useMatchSelector(selectTimeToConnectEnd, matchId);
  return (
    <Banner
      isUrgent
      title={formatMessage(sharedMessages.ready)}
      subtitle={formatMessage(sharedMessages.timeToConnect)}
      endTime={endTime}
    />
  );
}

/** Shows whose turn it is, or that players can connect now, and how much time is left. */
export function MatchroomBanner({matchId}: WithMatchId) {
  const state = useMatchSelector(selectMatchState, matchId);
  if (state === MatchState.CaptainPick) return <PickBanner matchId={matchId} />;
  if (state === MatchState.Voting) return <VoteBanner matchId={matchId} />;
  return state === MatchState.Ready ? <ReadyBanner matchId={matchId} /> : null;
}
