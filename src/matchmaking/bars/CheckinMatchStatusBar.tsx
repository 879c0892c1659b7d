/*
 * Shows a found match as a row with a title, a countdown and a button to accept. All of its state
 * comes from the store, selected by match ID. Pressing the button only sends a request; the title
 * and the button change when the store says that the user has checked in. Pressing the row itself
 * calls `onPress` instead.
 */
import {useIntl} from 'react-intl';
import {selectCurrentUserId} from '#/auth/currentUser/account';
import {useAppSelector} from '#/core/store/hooks';
import {formatTime} from '#/core/time/durations';
import {sharedMessages} from '#/l10n/sharedMessages';
import {useCheckinMatch} from '#/matchmaking/data/match/hooks';
import {
  selectMatchCheckedIn,
  selectMatchCheckInEnd,
  selectMatchCheckInTotalCheckedIn,
  selectMatchCheckInTotalPlayers,
} from '#/matchmaking/data/match/selectors';
import type {UserMatch} from '#/matchmaking/data/userMatches/types';
import Button from '#/ui/buttons/Button';
import {MinuteCountdown} from './MinuteCountdown';
import {StatusBarRow} from './StatusBarRow';

type Props = {
  match: UserMatch;
  onPress: (matchId: string) => void;
};

/** The status bar of a found match. It is shown until all players have accepted the match. */
export function CheckinMatchStatusBar({match: {id: matchId}, onPress}: Props) {
  const {formatMessage} = useIntl();
  // Without a user ID, pressing the button does nothing.
  const userId = useAppSelector(selectCurrentUserId);
  // Any value other than `true` counts as not accepted, so the button stays visible while the
  // state is unknown.
  const checkedIn = useAppSelector(state => selectMatchCheckedIn(state, {matchId})) === true;
  // Both totals appear only in the title that is shown after the user has accepted.
  const totalCheckedIn = useAppSelector(state =>
    selectMatchCheckInTotalCheckedIn(state, {matchId}),
  );
  const totalPlayers = useAppSelector(state => selectMatchCheckInTotalPlayers(state, {matchId}));
  // Without an end time, the row has no countdown.
  const endTime = useAppSelector(state => selectMatchCheckInEnd(state, {matchId}));
  const {dispatchRequest: accept} = useCheckinMatch();
  return (
    <StatusBarRow
      title={
        checkedIn
          ? formatMessage(sharedMessages.waitingForPlayers, {totalCheckedIn, totalPlayers})
          : formatMessage(sharedMessages.matchReady)
      }
      subtitle={endTime ? <MinuteCountdown endTime={endTime} format={formatTime} /> : undefined}
      onPress={() => onPress(matchId)}
      control={
        checkedIn ? undefined : (
          <Button
            variant="outline"
            color="colorless"
            onPress={() => userId && accept({matchId, userId})}
          >
            {formatMessage(sharedMessages.accept)}
          </Button>
        )
      }
    />
  );
}
