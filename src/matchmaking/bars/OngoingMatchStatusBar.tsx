import {useIntl} from 'react-intl';
import {useAppSelector} from '#/core/store/hooks';
import {type Message, sharedMessages} from '#/l10n/sharedMessages';
import {useGetMatch} from '#/matchmaking/data/match/hooks';
import {selectMatchState, selectTimeToConnectEnd} from '#/matchmaking/data/match/selectors';
import {MatchState} from '#/matchmaking/data/match/types';
import type {UserMatch} from '#/matchmaking/data/userMatches/types';
import {BarRow} from './BarRow';
import {formatClock, MinutesLeft} from './MinutesLeft';

interface Texts {
  title: Message;
  subtitle?: Message;
}

const {matchReady, configuringMatch, timeToConnect, matchVoting, ongoingMatch} = sharedMessages;
const VOTING: Texts = {title: matchVoting};
const TEXTS: Partial<Record<MatchState, Texts>> = {
  [MatchState.Configuring]: {title: matchReady, subtitle: configuringMatch},
  [MatchState.Ready]: {title: timeToConnect},
  [MatchState.CaptainPick]: VOTING,
  [MatchState.Voting]: VOTING,
};
const ANY_OTHER: Texts = {title: ongoingMatch};

type Props = {
  match: UserMatch;
  onPress: (matchId: string) => void;
};

/** A match that the player is in goes on. */
export function OngoingMatchStatusBar({match: {id: matchId}, onPress}: Props) {
  const {formatMessage} = useIntl();
  useGetMatch({matchId}, {shouldPollFast: true});
  const state = useAppSelector(store => selectMatchState(store, {matchId}));
  const connectEnd = useAppSelector(store => selectTimeToConnectEnd(store, {matchId}));
  const {title, subtitle} = (state && TEXTS[state]) ?? ANY_OTHER;
  const isConnecting = state === MatchState.Ready && connectEnd !== undefined;
  return (
    <BarRow
      title={formatMessage(title)}
      subtitle={
        isConnecting ? (
          <MinutesLeft end={connectEnd} format={formatClock} />
        ) : (
          subtitle && formatMessage(subtitle)
        )
      }
      onPress={() => onPress(matchId)}
    />
  );
}
