/*
 * Shows the progress of one match and passes its ID to `onPress` when the bar is pressed. The hook
 * requests the match with fast polling, the selectors read its state from the store, and
 * `getOngoingMatchTexts` turns that state into texts. While players have to connect, a countdown
 * takes the place of the subtitle.
 */
import {useIntl} from 'react-intl';
import {useAppSelector} from '#/core/store/hooks';
import {useGetMatch} from '#/matchmaking/data/match/hooks';
import {selectMatchState, selectTimeToConnectEnd} from '#/matchmaking/data/match/selectors';
import {MatchState} from '#/matchmaking/data/match/types';
import type {UserMatch} from '#/matchmaking/data/userMatches/types';
import {getOngoingMatchTexts} from './getOngoingMatchTexts';
import {formatClock, MinuteCountdown} from './MinuteCountdown';
import {StatusBarRow} from './StatusBarRow';

type Props = {
  match: UserMatch;
  onPress: (matchId: string) => void;
};

/** The status bar of a match that the player has accepted and that hasn't ended yet. */
export function OngoingMatchStatusBar({match: {id: matchId}, onPress}: Props) {
  const {formatMessage} = useIntl();
  // The return value isn't needed, because the selectors below read the match from the store.
  useGetMatch({matchId}, {shouldPollFast: true});
  const matchState = useAppSelector(state => selectMatchState(state, {matchId}));
  const connectEndTime = useAppSelector(state => selectTimeToConnectEnd(state, {matchId}));
  const {title, subtitle} = getOngoingMatchTexts(matchState);
  // Both conditions matter: a ready match without a known end time shows its title alone, since
  // the texts for `Ready` have no subtitle.
  const isConnecting = matchState === MatchState.Ready && connectEndTime !== undefined;
  return (
    <StatusBarRow
      title={formatMessage(title)}
      subtitle={
        isConnecting ? (
          <MinuteCountdown endTime={connectEndTime} format={formatClock} />
        ) : (
          subtitle && formatMessage(subtitle)
        )
      }
      onPress={() => onPress(matchId)}
    />
  );
}
