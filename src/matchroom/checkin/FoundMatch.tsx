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
import {useCloseWhenOver} from './useCloseWhenOver';

interface Props {
  matchId: string;
  userId: string;
}

/** An aborted match may be resumed, but nobody is asked to accept it any more. */
const OVER = [...GROUP_STATES.UNLISTED_STATES, ...GROUP_STATES.FINISHED_STATES];

/** The phone's clock may have been set while the player waited. Deadlines follow the server's. */
const compareClocks = () => getTime(undefined, {force: true});

/** Whether the time to accept is up, also by the server's clock as it is now. */
const hasRunOutAtServer =
  ({matchId}: {matchId: string}): AppThunk<Promise<boolean>> =>
  async (dispatch, getState) => {
    await dispatch(compareClocks());
    const left = selectMatchCheckInRemainingTime(getState() as RootState, {matchId}) ?? 0;
    return left < IN_MILLISECONDS.ONE_SECOND;
  };

/** The check-in of a match that the platform has found. */
export function FoundMatch({matchId, userId}: Props) {
  const {formatMessage} = useIntl();
  const goBack = useGoBack();
  useGetMatch({matchId}, {shouldPollFast: true});
  const match = useAppSelector(state => selectMatch(state, {matchId}));
  // The player's own list is the first to hear how the match goes on.
  const ownState = useAppSelector(state => selectUserMatchState(state, {matchId, userId}));
  const end = useAppSelector(state => selectMatchCheckInEnd(state, {matchId}));
  const checkedIn = useAppSelector(state => selectMatchCheckedIn(state, {matchId})) === true;
  const totalCheckedIn = useAppSelector(state =>
    selectMatchCheckInTotalCheckedIn(state, {matchId}),
  );
  const totalPlayers = useAppSelector(state => selectMatchCheckInTotalPlayers(state, {matchId}));
  const {dispatchRequest: accept, isLoading: isAccepting} = useCheckinMatch();
  const dispatch = useAppDispatch();
  const [hasRunOut, setHasRunOut] = useState(false);
  useEffect(() => {
    void dispatch(compareClocks());
  }, [dispatch]);
  const isOver = isMatchStateIn(OVER, ownState ?? match?.state);
  useCloseWhenOver(
    hasRunOut || isOver,
    isMatchStateIn(GROUP_STATES.STARTED_STATES_COMPLETE, ownState),
  );

  const name = match?.matchCustom?.overview?.name;
  const isComplete =
    (totalPlayers > 0 && totalCheckedIn === totalPlayers) ||
    isMatchStateIn(GROUP_STATES.LIVE_STATES, ownState ?? match?.state);

  const chooseAction = () => {
    if (isOver) return null;
    if (isComplete) {
      const goThere = () => {
        goBack();
        goToMatchroom(matchId);
      };
      return (
        <WideButton onPress={goThere}>{formatMessage(sharedMessages.goToMatchroom)}</WideButton>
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

  return (
    <CheckinPage
      title={formatMessage(sharedMessages.matchReady)}
      name={typeof name === 'string' ? name : undefined}
      isWaiting={!isComplete}
      end={end}
      onTimeOut={async () => setHasRunOut(await dispatch(hasRunOutAtServer({matchId})))}
      onClose={goBack}
    >
      {chooseAction()}
    </CheckinPage>
  );
}
