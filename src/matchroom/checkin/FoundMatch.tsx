import {useEffect, useState} from 'react';
import {useIntl} from 'react-intl';
import type {RootState} from '#/app/rootReducer';
import type {AppThunk} from '#/core/requests/types';
import {useAppDispatch, useAppSelector} from '#/core/store/hooks';
import {getTime} from '#/core/time/serverTime';
import {IN_MILLISECONDS} from '#/core/time/units';
import {sharedMessages} from '#/l10n/sharedMessages';
import {GROUP_STATES, isMatchStateIn} from '#/matchmaking/data/match/constants';
import {useCheckinMatch, useGetMatch} from '#/matchmaking/data/match/hooks';
import {
  selectMatch,
  selectMatchCheckedIn,
  selectMatchCheckInEnd,
  selectMatchCheckInRemainingTime,
  selectMatchCheckInTotalCheckedIn,
  selectMatchCheckInTotalPlayers,
} from '#/matchmaking/data/match/selectors';
import {selectUserMatchState} from '#/matchmaking/data/userMatches/selectors';
import {goToMatchroom} from '#/navigation/openMatch';
import {WideButton} from '#/ui/buttons/WideButton';
import {useGoBack} from '#/ui/header/useGoBack';
import {CheckinPage} from './CheckinPage';
import {CheckinRoster} from './CheckinRoster';
import {useGoBackWhenCheckinEnds} from './useGoBackWhenCheckinEnds';

interface Props {
  matchId: string;
  userId: string;
  hasOpenedItself: boolean;
}

/**
 * The states in which players can no longer accept the match. This includes aborted matches, even
 * if they are resumed later.
 */
const ENDED_STATES = [...GROUP_STATES.UNLISTED_STATES, ...GROUP_STATES.FINISHED_STATES];

/**
 * Compares the phone's clock with the server's again. Otherwise, the countdown would be wrong after
 * the user has changed the phone's clock.
 */
const syncServerTime = () => getTime(undefined, {force: true});

/** Whether the time to accept is over, according to the current time of the server. */
const checkHasExpiredOnServer =
  ({matchId}: {matchId: string}): AppThunk<Promise<boolean>> =>
  async (dispatch, getState) => {
    await dispatch(syncServerTime());
    const remainingMs = selectMatchCheckInRemainingTime(getState() as RootState, {matchId}) ?? 0;
    return remainingMs < IN_MILLISECONDS.ONE_SECOND;
  };

/** The page on which the player accepts a match that was found. */
export function FoundMatch({matchId, userId, hasOpenedItself}: Props) {
  const {formatMessage} = useIntl();
  const goBack = useGoBack();
  useGetMatch({matchId}, {shouldPollFast: true});
  const match = useAppSelector(state => selectMatch(state, {matchId}));
  // Prefer the state from the player's list of matches, because the list usually receives a change
  // before `match` does.
  const userMatchState = useAppSelector(state => selectUserMatchState(state, {matchId, userId}));
  const endTime = useAppSelector(state => selectMatchCheckInEnd(state, {matchId}));
  const checkedIn = useAppSelector(state => selectMatchCheckedIn(state, {matchId})) === true;
  const totalCheckedIn = useAppSelector(state =>
    selectMatchCheckInTotalCheckedIn(state, {matchId}),
  );
  const totalPlayers = useAppSelector(state => selectMatchCheckInTotalPlayers(state, {matchId}));
  const {dispatchRequest: accept, isLoading: isAccepting} = useCheckinMatch();
  const dispatch = useAppDispatch();
  const [hasExpired, setHasExpired] = useState(false);
  useEffect(() => {
    void dispatch(syncServerTime());
  }, [dispatch]);
  const matchState = userMatchState ?? match?.state;
  const hasEnded = isMatchStateIn(ENDED_STATES, matchState);
  const hasEveryoneAccepted =
    (totalPlayers > 0 && totalCheckedIn === totalPlayers) ||
    isMatchStateIn(GROUP_STATES.LIVE_STATES, matchState);
  useGoBackWhenCheckinEnds(
    // After a locked phone is unlocked, the countdown can end just after "Go to matchroom" appears.
    hasEnded || (hasExpired && !hasEveryoneAccepted),
    isMatchStateIn(GROUP_STATES.STARTED_STATES_COMPLETE, userMatchState),
  );

  const renderAction = () => {
    if (hasEnded) return null;
    if (hasEveryoneAccepted) {
      const openMatchroom = () => {
        goBack();
        goToMatchroom(matchId);
      };
      return (
        <WideButton onPress={openMatchroom}>
          {formatMessage(sharedMessages.goToMatchroom)}
        </WideButton>
      );
    }
    if (checkedIn && totalCheckedIn && totalPlayers) {
      return <CheckinRoster totalCheckedIn={totalCheckedIn} totalPlayers={totalPlayers} />;
    }
    return (
      <WideButton isLoading={isAccepting} onPress={() => accept({matchId, userId})}>
        {formatMessage(sharedMessages.accept)}
      </WideButton>
    );
  };

  const name = match?.matchCustom?.overview?.name;
  return (
    <CheckinPage
      title={formatMessage(sharedMessages.matchReady)}
      name={typeof name === 'string' ? name : undefined}
      hasOpenedItself={hasOpenedItself}
      isWaiting={!hasEveryoneAccepted}
      endTime={endTime}
      onTimeout={async () => setHasExpired(await dispatch(checkHasExpiredOnServer({matchId})))}
      onClose={goBack}
    >
      {renderAction()}
    </CheckinPage>
  );
}
