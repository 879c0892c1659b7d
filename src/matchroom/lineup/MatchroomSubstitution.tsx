import {useNavigation} from '@react-navigation/native';
import {useIntl} from 'react-intl';
import {isNone} from '#/core/rest/errors';
import {sharedMessages} from '#/l10n/sharedMessages';
import {makeSelectIsCurrentUserCoLeader} from '#/matchmaking/data/match/matchroomSelectors';
import {
  selectMatchEntity,
  selectMatchSubstitution,
  selectSubstitutionEnd,
} from '#/matchmaking/data/match/selectors';
import {EntityType} from '#/matchmaking/data/match/types';
import {useOwnSubscription} from '#/tournaments/data/subscriptions/hooks';
import {Absence} from '#/ui/loaded/Loaded';
import {NextStepButton} from '../shared/NextStepButton';
import {Notice} from '../shared/Notice';
import {TimeLeft} from '../shared/TimeLeft';
import {type MatchProps, useOfMatch} from '../shared/useOfMatch';
import {useIsCaptain} from '../shared/useOwnPart';

const selectIsCoLeader = makeSelectIsCurrentUserCoLeader();

/** The time before a tournament's match in which captains may bring in substitutes. */
export function MatchroomSubstitution({matchId}: MatchProps) {
  const {formatMessage} = useIntl();
  const navigation = useNavigation();
  const entity = useOfMatch(selectMatchEntity, matchId);
  const isOpen = Boolean(useOfMatch(selectMatchSubstitution, matchId));
  // Unknown until the clocks have been compared.
  const end = useOfMatch(selectSubstitutionEnd, matchId);
  const isCaptain = useIsCaptain(matchId);
  const isCoLeader = useOfMatch(selectIsCoLeader, matchId);
  const championshipId = entity?.type === EntityType.Championship ? entity.id : undefined;
  const {subscription, loading} = useOwnSubscription(championshipId);
  if (!isOpen) return null;

  const leads = isCaptain || isCoLeader;
  const canChoose = leads && Boolean(subscription?.substitutes?.length);
  const hasFailed = !subscription && Boolean(loading.error) && !isNone(loading.error);
  return (
    <Notice title={formatMessage(sharedMessages.lineupIsBeingFinalized)}>
      {end !== undefined && <TimeLeft end={end} isCalm={!canChoose} />}
      {leads && hasFailed && <Absence loading={loading} />}
      {canChoose && championshipId !== undefined && (
        <NextStepButton
          onPress={() => navigation.navigate('TeamLineup', {championshipId, matchId})}
        >
          {formatMessage(sharedMessages.chooseLineup)}
        </NextStepButton>
      )}
    </Notice>
  );
}
