/*
 * Renders a button that joins a tournament in one press, without a sheet for choosing how.
 * useEasyJoinButton supplies the state of the button and does the joining, while this component
 * picks what to show and reacts to the result. After a successful join it shows a toast and, for
 * the guided game, opens the onboarding sheet through the team banner's shared sheet state. It
 * therefore has to be rendered inside the team banner's context.
 */
import {useNavigation} from '@react-navigation/native';
import {useIntl} from 'react-intl';
import {useAppSelector} from '#/core/store/hooks';
import {RegisterGameButton} from '#/games/accounts/RegisterGameButton';
import {sharedMessages} from '#/l10n/sharedMessages';
import {selectName} from '#/tournaments/data/championship/selectors';
import type {WithChampionshipId} from '#/tournaments/data/championship/types';
import {WideButton} from '#/ui/buttons/WideButton';
import {useResultToasts} from '#/ui/feedback/useResultToasts';
import {useTeamBanner} from '../banner/context';
import {JoinSection} from '../layout';
import {OnboardingSheet} from './OnboardingSheet';
import {GUIDED_GAME} from './rules';
import {SignUpsOpen, useSignUpsStart} from './SignUpsOpen';
import {TournamentTimeCounter} from './TournamentTimeCounter';
import {useEasyJoinButton} from './useEasyJoinButton';

interface Props extends WithChampionshipId {
  /** True until the app knows whether the user has joined. */
  isEntryLoading?: boolean;
}

export function EasyJoinTournament({championshipId, isEntryLoading}: Props) {
  const {formatMessage} = useIntl();
  const name = useAppSelector(state => selectName(state, {championshipId})) ?? '';
  const signUpsStart = useSignUpsStart(championshipId);
  const {game, ...joinButton} = useEasyJoinButton({championshipId});
  const {setCurrentBottomSheet} = useTeamBanner();
  const resultToasts = useResultToasts();
  const navigation = useNavigation();

  // A falsy result from onJoinPress ends the function here, so neither the toast nor the sheet
  // appears for a join that didn't happen.
  async function join() {
    if (!(await joinButton.onJoinPress())) return;
    resultToasts.showSuccess(formatMessage(sharedMessages.joinedX, {name}));
    // The focus is read after the wait rather than during rendering, because the player may have
    // moved to another screen in the meantime and the sheet shouldn't open behind it.
    if (game === GUIDED_GAME && navigation.isFocused()) setCurrentBottomSheet('onboarding');
  }

  if (signUpsStart) return <SignUpsOpen start={signUpsStart} />;
  // The onboarding sheet stands outside the condition so that it stays mounted when the button is
  // hidden, and can still open after joining. A full tournament keeps its button, disabled and
  // with another label, but loses the countdown.
  return (
    <>
      {!joinButton.shouldHideButton && (
        <JoinSection testID="EasyJoinTournament">
          {game && joinButton.shouldReconnectAccount ? (
            <RegisterGameButton gameId={game} isReconnect />
          ) : (
            <>
              {!joinButton.isTournamentFull && (
                <TournamentTimeCounter championshipId={championshipId} />
              )}
              <WideButton
                disabled={!joinButton.isJoinButtonEnabled}
                isLoading={joinButton.isLoading || isEntryLoading}
                onPress={join}
              >
                {formatMessage(
                  joinButton.isTournamentFull
                    ? sharedMessages.tournamentIsFull
                    : sharedMessages.joinTournament,
                )}
              </WideButton>
            </>
          )}
        </JoinSection>
      )}
      <OnboardingSheet />
    </>
  );
}
