import {useEffect, useEffectEvent, useState} from 'react';
import {useIntl} from 'react-intl';
import type {RootState} from '#/app/rootReducer';
import {selectCurrentUserId} from '#/auth/currentUser/account';
import {getOwn} from '#/core/records';
import {requireArg} from '#/core/requests/requestArgsHooks';
import type {AppThunk} from '#/core/requests/types';
import {isMissingRecordError} from '#/core/rest/errors';
import {useAppSelector} from '#/core/store/hooks';
import {getError, TEAM_FULL} from '#/hubs/data/invitations/errors';
import type {InviteRecord} from '#/hubs/data/invitations/types';
import {sharedMessages} from '#/l10n/sharedMessages';
import {STATUS} from '#/tournaments/data/championship/constants/statuses';
import {useEasyJoin, useGameAccountErrors} from '#/tournaments/data/joining/hooks';
import {useGetChampionshipRegistration} from '#/tournaments/data/registration/hooks';
import {useOwnSubscription} from '#/tournaments/data/subscriptions/hooks';
import {includesUser} from '#/tournaments/data/subscriptions/lineUp';
import {getChampionshipSubscriptionsByUser} from '#/tournaments/data/subscriptions/requests';
import {selectChampionshipSubscriptionByUserId} from '#/tournaments/data/subscriptions/selectors';
import type {ChampionshipUserArgs, Subscription} from '#/tournaments/data/subscriptions/types';
import {useEasyJoinButton} from '#/tournaments/joining/join/useEasyJoinButton';
import {isFetching} from '#/ui/async/loadingState';
import {useInviteAnswer, useReportErrors} from '../useInvite';
import {useChampionshipInvite} from './useChampionshipInvite';
import {useTeamSwap} from './useTeamSwap';

/** Who has given up their team for an invitation that then fails is offered a way back in. */
function chooseStep(isRefused: boolean, hasLeft: boolean, hasJoined: boolean) {
  if (isRefused && hasLeft) return 'rejoinTournament';
  return hasJoined ? 'leaveTeam' : 'accept';
}

/**
 * A team that the player was in before says nothing of the invitation. Where that isn't known, no
 * team does.
 */
const readIsInNewTeam =
  (player: ChampionshipUserArgs, former?: {id?: string}): AppThunk<Promise<boolean>> =>
  async (dispatch, getState) => {
    await dispatch(getChampionshipSubscriptionsByUser(player, {forceNew: true}));
    const held = selectChampionshipSubscriptionByUserId(getState() as RootState, player);
    return former !== undefined && held !== undefined && held.id !== former.id;
  };

/** Whether the inviter plays in this team. Others may have the same nickname, so an id goes before it. */
function isTeamOf(inviter: InviteRecord['inviter'], entry: Subscription): boolean {
  const {id, nickname} = inviter ?? {};
  const named = nickname && entry.team?.members?.find(member => member.nickname === nickname)?.id;
  return includesUser(entry, id || named);
}

export function useAcceptChampionshipInvite(code?: string) {
  const {formatMessage} = useIntl();
  const userId = useAppSelector(selectCurrentUserId);
  const shown = useChampionshipInvite(code);
  const {championshipId = ''} = shown;
  const answer = useInviteAnswer(code, 'championship');
  const [errorAcceptingInvite, setRefusalCode] = useState<string>();

  const {loading: entry, subscription} = useOwnSubscription(championshipId);
  const {registration} = useEasyJoin({championshipId});
  useGetChampionshipRegistration(() => ({
    championshipId,
    registrationId: requireArg(subscription?.registration?.id),
  }));
  // What is held may be from before the inviter left and came back, so only an answer to this page counts.
  const [isAsked, setIsAsked] = useState(false);
  if (!isAsked && isFetching(entry)) setIsAsked(true);
  const isAnswered = isAsked && !isFetching(entry);
  const isKnown = isAnswered && (!entry.error || isMissingRecordError(entry.error, subscription));
  // The team that is being joined is none to leave.
  const team = isKnown && !answer.isAccepting ? subscription : undefined;

  const isInside = team !== undefined && isTeamOf(answer.inviter, team);
  const goInside = useEffectEvent(answer.goInside);
  useEffect(() => {
    if (isInside) goInside();
  }, [isInside]);

  const errors = useGameAccountErrors({championshipId});
  // Nobody gives up a team for what can't be accepted: the service says why.
  const canAccept = !answer.isExpired && getOwn(STATUS, shown.status)?.canLeave && !errors.length;
  const hasAlreadyJoined = Boolean(team && registration && canAccept);
  useReportErrors(errors, answer.trackError);
  const {leaveTeam, hasLeftCurrentTeam, isLeaving} = useTeamSwap(championshipId);
  const solo = useEasyJoinButton({championshipId});

  async function onAccept() {
    if (!userId) return;
    const former = isKnown ? {id: subscription?.id} : undefined;
    const read = readIsInNewTeam({championshipId, userId}, former);
    const isIn = await answer.accept(read, error => {
      const refusal = getError(error, formatMessage);
      setRefusalCode(refusal.code);
      answer.trackError(refusal.code === TEAM_FULL ? 'team full' : 'unknown reason');
      answer.tellRefusal(refusal);
    });
    if (!isIn) return;
    const name = subscription?.team?.name;
    answer.goInside();
    answer.tellJoined(
      formatMessage(sharedMessages.successfullyJoinedTeam),
      name && formatMessage(sharedMessages.successfullyJoinedTeamX, {name}),
    );
  }

  async function rejoin() {
    if (!(await solo.onJoinPress())) return;
    answer.goInside();
    answer.tellJoined(formatMessage(sharedMessages.joined));
  }

  const step = chooseStep(Boolean(errorAcceptingInvite), hasLeftCurrentTeam, hasAlreadyJoined);
  return {
    ...shown,
    isLoading:
      shown.isLoading || isInside || Boolean(championshipId && !isAnswered && !answer.isAccepting),
    hasAlreadyJoined,
    errors,
    shouldReconnectAccount: solo.shouldReconnectAccount,
    errorAcceptingInvite,
    hasLeftCurrentTeam,
    onAccept,
    onIgnore: answer.onIgnore,
    leaveTeam,
    isRejoining: step === 'rejoinTournament',
    primaryButtonText: sharedMessages[step],
    primaryButtonAction: {rejoinTournament: rejoin, leaveTeam, accept: onAccept}[step],
    primaryButtonLoading: solo.isLoading || answer.isAccepting || isLeaving,
    isJoinButtonEnabled: solo.isJoinButtonEnabled,
  };
}
