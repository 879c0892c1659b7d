import {useEffect, useEffectEvent, useState} from 'react';
import {useIntl} from 'react-intl';
import type {RootState} from '#/app/rootReducer';
import {selectCurrentUserId} from '#/auth/currentUser/account';
import {getOwn} from '#/core/records';
import {skipIfMissing} from '#/core/requests/requestArgsHooks';
import type {AppThunk} from '#/core/requests/types';
import {isMissingRecordError} from '#/core/rest/errors';
import {useAppSelector} from '#/core/store/hooks';
import {getError, TEAM_FULL} from '#/hubs/data/invitations/errors';
import type {InviteRecord} from '#/hubs/data/invitations/types';
import {sharedMessages} from '#/l10n/sharedMessages';
import {STATUS} from '#/tournaments/data/championship/constants/statuses';
import {useChampionshipUpdated} from '#/tournaments/data/championship/hooks';
import {useEasyJoin, useGameAccountErrors} from '#/tournaments/data/joining/hooks';
import {useGetChampionshipRegistration} from '#/tournaments/data/registration/hooks';
import {useOwnSubscription} from '#/tournaments/data/subscriptions/hooks';
import {includesUser} from '#/tournaments/data/subscriptions/lineUp';
import {getChampionshipSubscriptionsByUser} from '#/tournaments/data/subscriptions/requests';
import {selectChampionshipSubscriptionByUserId} from '#/tournaments/data/subscriptions/selectors';
import type {ChampionshipUserArgs, Subscription} from '#/tournaments/data/subscriptions/types';
import {useEasyJoinButton} from '#/tournaments/joining/join/useEasyJoinButton';
import {isFetching} from '#/ui/async/loadingState';
import {useInviteActions, useReportErrors} from '../useInvite';
import {useChampionshipInvite} from './useChampionshipInvite';
import {useLeaveCurrentTeam} from './useLeaveCurrentTeam';

/**
 * Returns what the main button does. If a player left their team to accept an invite, but accepting
 * it failed, the player can rejoin the tournament alone.
 */
function getInviteStep(hasInviteFailed: boolean, hasLeftTeam: boolean, isInOtherTeam: boolean) {
  if (hasInviteFailed && hasLeftTeam) return 'rejoinTournament';
  return isInOtherTeam ? 'leaveTeam' : 'accept';
}

/**
 * Refetches the user's tournament entry (`subscription`), and returns whether the user has joined
 * another team. Returns false if the previous entry is unknown, because there is nothing to
 * compare.
 */
const fetchHasNewTeam =
  (
    userArgs: ChampionshipUserArgs,
    previousSubscription?: {id?: string},
  ): AppThunk<Promise<boolean>> =>
  async (dispatch, getState) => {
    await dispatch(getChampionshipSubscriptionsByUser(userArgs, {forceNew: true}));
    const currentSubscription = selectChampionshipSubscriptionByUserId(
      getState() as RootState,
      userArgs,
    );
    return (
      previousSubscription !== undefined &&
      currentSubscription !== undefined &&
      currentSubscription.id !== previousSubscription.id
    );
  };

/**
 * Whether the inviter is in the team of this tournament entry (`subscription`). Uses the inviter's
 * nickname only if the ID is unknown, because nicknames aren't unique.
 */
function isInviterInTeam(inviter: InviteRecord['inviter'], subscription: Subscription): boolean {
  const {id, nickname} = inviter ?? {};
  const idByNickname =
    nickname && subscription.team?.members?.find(member => member.nickname === nickname)?.id;
  return includesUser(subscription, id || idByNickname);
}

/**
 * Loads the player's tournament entry (`subscription`). The cached entry might be outdated, so
 * `isSubscriptionKnown` is only true after a request has started and finished on this page.
 */
function useLatestSubscription(championshipId: string) {
  const {subscriptionRequest, subscription} = useOwnSubscription(championshipId);
  const [hasRequestStarted, setHasRequestStarted] = useState(false);
  if (!hasRequestStarted && isFetching(subscriptionRequest)) setHasRequestStarted(true);
  const hasResponse = hasRequestStarted && !isFetching(subscriptionRequest);
  const isSubscriptionKnown =
    hasResponse &&
    (!subscriptionRequest.error || isMissingRecordError(subscriptionRequest.error, subscription));
  return {subscription, hasResponse, isSubscriptionKnown};
}

export function useAcceptChampionshipInvite(code?: string) {
  const {formatMessage} = useIntl();
  const userId = useAppSelector(selectCurrentUserId);
  const championshipInvite = useChampionshipInvite(code);
  const {championshipId = ''} = championshipInvite;
  useChampionshipUpdated(() => ({
    championshipId: skipIfMissing(championshipInvite.championshipId),
  }));
  const inviteActions = useInviteActions(code, 'championship');
  const [errorAcceptingInvite, setErrorAcceptingInvite] = useState<string>();

  const {subscription, hasResponse, isSubscriptionKnown} = useLatestSubscription(championshipId);
  const {registration} = useEasyJoin({championshipId});
  useGetChampionshipRegistration(() => ({
    championshipId,
    registrationId: skipIfMissing(subscription?.registration?.id),
  }));
  // Ignore `subscription` while the invite is being accepted. It might already belong to the new
  // team, and the player must not be asked to leave that team.
  const currentEntry = isSubscriptionKnown && !inviteActions.isAccepting ? subscription : undefined;

  const isInInviterTeam =
    currentEntry !== undefined && isInviterInTeam(inviteActions.inviter, currentEntry);
  const openInvitedEntity = useEffectEvent(inviteActions.openInvitedEntity);
  useEffect(() => {
    if (isInInviterTeam) openInvitedEntity();
  }, [isInInviterTeam]);

  const errors = useGameAccountErrors({championshipId});
  const canAccept = Boolean(
    !inviteActions.isExpired &&
      getOwn(STATUS, championshipInvite.status)?.canLeave &&
      !errors.length,
  );
  // Whether players must leave their current team first. This is false if they couldn't accept the
  // invite afterwards.
  const hasAlreadyJoined = Boolean(currentEntry && registration && canAccept);
  useReportErrors(errors, inviteActions.trackError);
  const {leaveTeam, hasLeftCurrentTeam, isLeaving} = useLeaveCurrentTeam(championshipId, canAccept);
  const easyJoin = useEasyJoinButton({championshipId});

  async function onAccept() {
    if (!userId) return;
    const previousSubscription = isSubscriptionKnown ? {id: subscription?.id} : undefined;
    const fetchHasJoined = fetchHasNewTeam({championshipId, userId}, previousSubscription);
    const hasJoined = await inviteActions.accept(fetchHasJoined, error => {
      const joinError = getError(error, formatMessage);
      setErrorAcceptingInvite(joinError.code);
      inviteActions.trackError(joinError.code === TEAM_FULL ? 'team full' : 'unknown reason');
      inviteActions.showErrorToast(joinError);
    });
    if (!hasJoined) return;
    const name = subscription?.team?.name;
    inviteActions.openInvitedEntity();
    inviteActions.showJoinedToast(
      formatMessage(sharedMessages.successfullyJoinedTeam),
      name && formatMessage(sharedMessages.successfullyJoinedTeamX, {name}),
    );
  }

  async function rejoinTournament() {
    if (!(await easyJoin.onJoinPress())) return;
    inviteActions.openInvitedEntity();
    inviteActions.showJoinedToast(formatMessage(sharedMessages.joined));
  }

  const step = getInviteStep(Boolean(errorAcceptingInvite), hasLeftCurrentTeam, hasAlreadyJoined);
  return {
    ...championshipInvite,
    isLoading:
      championshipInvite.isLoading ||
      isInInviterTeam ||
      Boolean(championshipId && !hasResponse && !inviteActions.isAccepting),
    hasAlreadyJoined,
    errors,
    shouldReconnectAccount: easyJoin.shouldReconnectAccount,
    errorAcceptingInvite,
    hasLeftCurrentTeam,
    onAccept,
    onIgnore: inviteActions.onIgnore,
    leaveTeam,
    isRejoining: step === 'rejoinTournament',
    primaryButtonText: sharedMessages[step],
    primaryButtonAction: {rejoinTournament, leaveTeam, accept: onAccept}[step],
    primaryButtonLoading: easyJoin.isLoading || inviteActions.isAccepting || isLeaving,
    isJoinButtonEnabled: easyJoin.isJoinButtonEnabled,
  };
}
