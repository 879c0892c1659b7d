/*
 * Shows a notice while the match has substitution data, and nothing otherwise. The match's entity
 * supplies the championship ID, which leads to the team's registration. That registration and the
 * player's role then decide what the notice contains. Captains and co-leaders with at least one
 * registered substitute get a button that opens the `TeamLineup` screen, while other players see
 * the title and, once it is known, the time left.
 */
import {useNavigation} from '@react-navigation/native';
import {useIntl} from 'react-intl';
import {isMissingRecordError} from '#/core/rest/errors';
import {sharedMessages} from '#/l10n/sharedMessages';
import {makeSelectIsCurrentUserCoLeader} from '#/matchmaking/data/match/matchroomSelectors';
import {
  selectMatchEntity,
  selectMatchSubstitution,
  selectSubstitutionEnd,
} from '#/matchmaking/data/match/selectors';
import {EntityType} from '#/matchmaking/data/match/types';
import {useOwnSubscription} from '#/tournaments/data/subscriptions/hooks';
import {ContentFallback} from '#/ui/async/AsyncContent';
import {useIsCaptain} from '../shared/currentUserHooks';
import {MatchNotice} from '../shared/MatchNotice';
import {NextStepButton} from '../shared/NextStepButton';
import {TimeLeft} from '../shared/TimeLeft';
import {useMatchSelector, type WithMatchId} from '../shared/useMatchSelector';

const selectIsCoLeader = makeSelectIsCurrentUserCoLeader();

/** Shown before a tournament match, while captains can replace players with substitutes. */
export function MatchroomSubstitution({matchId}: WithMatchId) {
  const {formatMessage} = useIntl();
  const navigation = useNavigation();
  // This hook and those below must run before the `isOpen` check returns, because React needs the
  // same hooks in the same order on each render.
  const entity = useMatchSelector(selectMatchEntity, matchId);
  const isOpen = Boolean(useMatchSelector(selectMatchSubstitution, matchId));
  // Undefined until the app has compared the phone's clock with the server's.
  const endTime = useMatchSelector(selectSubstitutionEnd, matchId);
  const isCaptain = useIsCaptain(matchId);
  const isCoLeader = useMatchSelector(selectIsCoLeader, matchId);
  // An entity's ID is a championship ID only for this type. For other entities it stays undefined,
  // and the button is left out.
  const championshipId = entity?.type === EntityType.Championship ? entity.id : undefined;
  const {subscription, subscriptionRequest} = useOwnSubscription(championshipId);
  if (!isOpen) return null;

  const isLeader = isCaptain || isCoLeader;
  // A missing list and an empty list of substitutes both give false, as there is nobody to swap
  // in.
  const canChoose = isLeader && Boolean(subscription?.substitutes?.length);
  // A missing record isn't a failure, since a team may simply have no registration. An error is
  // also ignored while a subscription is available, so a failed refresh doesn't replace usable
  // data.
  const hasFailed =
    !subscription &&
    Boolean(subscriptionRequest.error) &&
    !isMissingRecordError(subscriptionRequest.error);
  return (
    <MatchNotice title={formatMessage(sharedMessages.lineupIsBeingFinalized)}>
      {endTime !== undefined && <TimeLeft endTime={endTime} isMuted={!canChoose} />}
      {isLeader && hasFailed && <ContentFallback request={subscriptionRequest} />}
      {canChoose && championshipId !== undefined && (
        <NextStepButton
          onPress={() => navigation.navigate('TeamLineup', {championshipId, matchId})}
        >
          {formatMessage(sharedMessages.chooseLineup)}
        </NextStepButton>
      )}
    </MatchNotice>
  );
}
