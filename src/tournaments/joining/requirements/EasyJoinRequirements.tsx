/*
 * Shows up to two panels to a player who has a registration in a tournament with easy join: the
 * first unmet requirement and a link to the screening. The exported component is the gate, and
 * renders nothing without both easy join and a registration. The two private components below it
 * receive only the championship id, read their own data and decide independently, so both, one or
 * neither can appear.
 */
import {useNavigation} from '@react-navigation/native';
import {useState} from 'react';
import {useIntl} from 'react-intl';
import {selectCurrentUserId} from '#/auth/currentUser/account';
import {useAppSelector} from '#/core/store/hooks';
import {RegisterGameButton} from '#/games/accounts/RegisterGameButton';
import {sharedMessages} from '#/l10n/sharedMessages';
import type {WithChampionshipId} from '#/tournaments/data/championship/types';
import {
  useBaseRequirements,
  useEasyJoin,
  useGameRegistrationRequirement,
  useMembershipRequirements,
} from '#/tournaments/data/joining/hooks';
import {makeSelectCurrentUserPendingRequirements} from '#/tournaments/data/registration/selectors';
import Panel from '#/ui/surfaces/Panel';
import {JoinSection} from '../layout';
import {BaseRequirements} from './BaseRequirements';

/** Shows what players who have already joined must still do before they can play. */
export function EasyJoinRequirements({championshipId}: WithChampionshipId) {
  const {isEasyJoinEnabled, registration} = useEasyJoin({championshipId});
  if (!isEasyJoinEnabled || !registration) return null;
  return (
    <>
      <FirstUnmetRequirement championshipId={championshipId} />
      <CompleteJoin championshipId={championshipId} />
    </>
  );
}

/**
 * Checks in a fixed order and stops at the first failure: game registration, base errors,
 * membership. A player with an unregistered game and a missing membership sees only the game panel
 * until the game is registered.
 */
function FirstUnmetRequirement({championshipId}: WithChampionshipId) {
  const {formatMessage} = useIntl();
  const {shouldRegisterGame, gameId, gameLabel, shouldReconnectAccount} =
    useGameRegistrationRequirement({championshipId});
  // These hooks run before the first return, because React needs the same hook calls on each
  // render, even when the game panel hides their results.
  const {errors} = useBaseRequirements({championshipId});
  const {error: membershipError} = useMembershipRequirements({championshipId});
  // Without a game id the button would have nothing to register, so the later checks get their
  // turn instead.
  if (shouldRegisterGame && gameId) {
    const title = formatMessage(sharedMessages.registerGame);
    return (
      <JoinSection>
        <Panel
          compact
          hideIcon
          titleSize="large"
          title={title}
          subtitle={formatMessage(sharedMessages.registerGameToPlayTournament, {
            game: gameLabel ?? '',
          })}
          buttonComponent={
            <RegisterGameButton
              gameId={gameId}
              isReconnect={shouldReconnectAccount}
              message={title}
            />
          }
        />
      </JoinSection>
    );
  }
  if (errors.length) return <BaseRequirements errors={errors} />;
  if (!membershipError) return null;
  return (
    <JoinSection>
      <Panel
        compact
        hideIcon
        titleSize="large"
        title={membershipError.title}
        subtitle={membershipError.message}
      />
    </JoinSection>
  );
}

/**
 * Leads to the screening, that is, the steps that the organizer requires before players can play.
 */
function CompleteJoin({championshipId}: WithChampionshipId) {
  const {formatMessage} = useIntl();
  const navigation = useNavigation();
  const userId = useAppSelector(selectCurrentUserId);
  // React calls the factory on the first render and keeps its result, so this component holds on
  // to one selector instance instead of creating a new one per render.
  const [selectPendingRequirements] = useState(makeSelectCurrentUserPendingRequirements);
  const nextRequirement = useAppSelector(
    state => selectPendingRequirements(state, {championshipId, userId})?.[0]?.type,
  );
  // Only the head of the list counts: a screening behind another pending requirement shows no
  // panel yet. A missing or empty list gives undefined and ends here too.
  if (nextRequirement !== 'SCREENING') return null;
  return (
    <JoinSection>
      <Panel
        compact
        title={formatMessage(sharedMessages.joinScreeningStepsInfo)}
        buttonVariant="filled"
        buttonTitle={formatMessage(sharedMessages.completeJoin)}
        onActionPress={() => navigation.navigate('JoinScreeningSteps', {championshipId})}
      />
    </JoinSection>
  );
}
