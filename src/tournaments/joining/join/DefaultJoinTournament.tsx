/*
 * Decides which single join control a tournament offers and renders it. The checks run from the
 * most to the least decisive: sign-ups that haven't started, a closed tournament, a place in the
 * queue, an existing entry, a missing game account, and a full tournament. Only when none of them
 * applies does the player get the button that opens the join sheet. All hooks run before the first
 * return, because React needs them in the same order on each render.
 */
import {useIsFocused} from '@react-navigation/native';
import {useState} from 'react';
import {useIntl} from 'react-intl';
import {selectHasGameRegistered} from '#/auth/currentUser/games';
import {useAppSelector} from '#/core/store/hooks';
import {RegisterGameButton} from '#/games/accounts/RegisterGameButton';
import {selectIsRegistering} from '#/games/data/accounts/selectors';
import {sharedMessages} from '#/l10n/sharedMessages';
import type {WithChampionshipId} from '#/tournaments/data/championship/types';
import {useShouldReconnectAccount} from '#/tournaments/data/joining/hooks';
import {useLeaveChampionshipJoinQueue} from '#/tournaments/data/joinQueue/hooks';
import {selectJoinQueueEntry} from '#/tournaments/data/joinQueue/selectors';
import {WideButton} from '#/ui/buttons/WideButton';
import {waitForSuccess} from '#/ui/feedback/waitForSuccess';
import {JoinSection} from '../layout';
import {useJoinErrorToast} from '../useJoinErrorToast';
import {useTournamentEntry} from '../useTournamentEntry';
import {JoinTypeButton} from './JoinTypeButton';
import {isOpenForJoining} from './rules';
import {SignUpsOpen, useSignUpsStart} from './SignUpsOpen';
import {TournamentTimeCounter} from './TournamentTimeCounter';

interface Props extends WithChampionshipId {
  /** True until the app knows whether the user has joined. */
  isEntryLoading?: boolean;
}

/** Lets players join with an existing team, alone, or by queuing for teammates. */
export function DefaultJoinTournament({championshipId, isEntryLoading}: Props) {
  const {formatMessage} = useIntl();
  const {championship, subscription} = useTournamentEntry(championshipId);
  const signUpsStart = useSignUpsStart(championshipId);
  const gameId = championship?.game;
  // Without a game this is false, but the section below checks gameId first, so such a tournament
  // doesn't ask for an account.
  const hasGameAccount = useAppSelector(state =>
    Boolean(gameId && selectHasGameRegistered(state, gameId)),
  );
  const shouldReconnect = useShouldReconnectAccount(gameId);
  const queueEntry = useAppSelector(state => selectJoinQueueEntry(state, {championshipId}));

  // Players who link their game account here want to join, so open the join sheet afterwards.
  const [hasStartedLinking, setHasStartedLinking] = useState(false);
  const isLinking = useAppSelector(selectIsRegistering);
  // Holds the sheet back while another screen is in front. It opens once this screen has the focus
  // again.
  const isFocused = useIsFocused();
  // Setting state while rendering is fine here, because the condition is false as soon as the flag
  // is set and so can't loop. The flag has to be remembered, since isLinking ends when the account
  // is linked. A registration that runs while a working account exists doesn't set it.
  if (isLinking && !hasStartedLinking && (!hasGameAccount || shouldReconnect))
    setHasStartedLinking(true);

  if (signUpsStart) return <SignUpsOpen start={signUpsStart} />;
  if (!championship || !isOpenForJoining(championship.status)) return null;
  // This has to come before the check for a subscription, or a queued player who also has one
  // would see no way to leave the queue.
  if (queueEntry)
    return <LeaveQueueButton championshipId={championshipId} queueEntryId={queueEntry.id} />;
  if (subscription) return null;
  // With 8 slots and 8 subscriptions the tournament is full. The section also requires slots to be
  // a number, because null equals null and would otherwise disable joining when both counts are
  // unknown.
  const {slots, currentSubscriptions} = championship;
  return (
    <JoinSection testID="DefaultJoinTournament">
      {gameId && (!hasGameAccount || shouldReconnect) ? (
        <RegisterGameButton gameId={gameId} isReconnect={shouldReconnect} />
      ) : typeof slots === 'number' && slots === currentSubscriptions ? (
        <WideButton disabled>{formatMessage(sharedMessages.tournamentIsFull)}</WideButton>
      ) : (
        <JoinTypeButton
          championship={championship}
          isEntryLoading={isEntryLoading}
          shouldOpenSheet={hasStartedLinking && isFocused}
          onSheetClose={() => setHasStartedLinking(false)}
        />
      )}
    </JoinSection>
  );
}

/**
 * The props are passed to the request as they are, so championshipId and queueEntryId are also the
 * names of its arguments and can't be renamed here alone.
 */
function LeaveQueueButton(entry: WithChampionshipId & {queueEntryId: string}) {
  const {formatMessage} = useIntl();
  const {dispatchAndWait, isLoading} = useLeaveChampionshipJoinQueue();
  const {showToast} = useJoinErrorToast();
  return (
    <JoinSection testID="DefaultJoinTournament">
      <TournamentTimeCounter championshipId={entry.championshipId} />
      <WideButton
        color="alert"
        isLoading={isLoading}
        onPress={() => waitForSuccess(dispatchAndWait(entry), showToast)}
      >
        {formatMessage(sharedMessages.leaveQueue)}
      </WideButton>
    </JoinSection>
  );
}
