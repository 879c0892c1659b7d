import {useNavigation} from '@react-navigation/native';
import {useIntl} from 'react-intl';
import {useAppSelector} from '#/core/store/hooks';
import {RegisterGameButton} from '#/games/accounts/RegisterGameButton';
import {sharedMessages} from '#/l10n/sharedMessages';
import {selectName} from '#/tournaments/data/championship/selectors';
import type {ByChampionship} from '#/tournaments/data/championship/types';
import {WideButton} from '#/ui/buttons/WideButton';
import {useOutcome} from '#/ui/feedback/useOutcome';
import {GUIDED_GAME, useTeamBanner} from '../banner/context';
import {Block} from '../layout';
import {OnboardingSheet} from './OnboardingSheet';
import {SignUpsOpen, useSignUpsStart} from './SignUpsOpen';
import {TournamentTimeCounter} from './TournamentTimeCounter';
import {useEasyJoinButton} from './useEasyJoinButton';

export function EasyJoinTournament({
  championshipId,
  isWaiting,
}: ByChampionship & {isWaiting?: boolean}) {
  const {formatMessage} = useIntl();
  const name = useAppSelector(state => selectName(state, {championshipId})) ?? '';
  const signUpsStart = useSignUpsStart(championshipId);
  const {game, ...button} = useEasyJoinButton({championshipId});
  const {setCurrentBottomSheet} = useTeamBanner();
  const outcome = useOutcome();
  const navigation = useNavigation();

  async function join() {
    if (!(await button.onJoinPress())) return;
    outcome.succeeded(formatMessage(sharedMessages.joinedX, {name}));
    if (game === GUIDED_GAME && navigation.isFocused()) setCurrentBottomSheet('onboarding');
  }

  if (signUpsStart) return <SignUpsOpen start={signUpsStart} />;
  return (
    <>
      {!button.shouldHideButton && (
        <Block testID="EasyJoinTournament">
          {game && button.shouldReconnectAccount ? (
            <RegisterGameButton gameId={game} isReconnect />
          ) : (
            <>
              {!button.isTournamentFull && (
                <TournamentTimeCounter championshipId={championshipId} />
              )}
              <WideButton
                disabled={!button.isJoinButtonEnabled}
                isLoading={button.isLoading || isWaiting}
                onPress={join}
              >
                {formatMessage(
                  button.isTournamentFull
                    ? sharedMessages.tournamentIsFull
                    : sharedMessages.joinTournament,
                )}
              </WideButton>
            </>
          )}
        </Block>
      )}
      <OnboardingSheet />
    </>
  );
}
