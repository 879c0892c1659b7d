import {useEffect, useEffectEvent} from 'react';
import {useIntl} from 'react-intl';
import type {RootState} from '#/app/rootReducer';
import {selectCurrentUserId} from '#/auth/currentUser/account';
import {requireArg} from '#/core/requests/requestArgsHooks';
import type {AppThunk} from '#/core/requests/types';
import {useAppSelector} from '#/core/store/hooks';
import {useGetHub} from '#/hubs/data/hub/hooks';
import type {HubMemberRef} from '#/hubs/data/hub/types';
import {getHubInviteErrorInfo} from '#/hubs/data/invitations/errors';
import {useGetHubMembership} from '#/hubs/data/memberships/hooks';
import {getHubMembership} from '#/hubs/data/memberships/requests';
import {selectUserHubMembership} from '#/hubs/data/memberships/selectors';
import {sharedMessages} from '#/l10n/sharedMessages';
import {useInvite, useInviteAnswer} from '../useInvite';
import {useHubRequirementErrors} from './requirements';

/** What anybody may know of an invitation into a hub, signed in or not. */
export function useHubInvite(code?: string) {
  const found = useInvite(code, 'hub');
  const {data: hub, isLoading} = useGetHub(() => ({hubId: requireArg(found.entity?.id)}));
  return {...found, hub, isLoading: found.read.isLoading || isLoading};
}

const readIsMember =
  (member: HubMemberRef): AppThunk<Promise<boolean>> =>
  async (dispatch, getState) => {
    await dispatch(getHubMembership(member, {forceNew: true}));
    return Boolean(selectUserHubMembership(getState() as RootState, member));
  };

export function useAcceptHubInvite(code?: string) {
  const {formatMessage} = useIntl();
  const userId = useAppSelector(selectCurrentUserId);
  const {entity, ...shown} = useHubInvite(code);
  const answer = useInviteAnswer(code, 'hub');
  const errors = useHubRequirementErrors(shown.hub, answer.trackError);
  const membership = useGetHubMembership(
    () => ({hubId: requireArg(entity?.id), userId: requireArg(userId)}),
    {
      staleTime: 0,
    },
  );

  const isMember = Boolean(membership.data && shown.hub);
  const goInside = useEffectEvent(answer.goInside);
  useEffect(() => {
    if (isMember) goInside();
  }, [isMember]);

  async function onAccept() {
    if (!entity || !userId) return;
    const isIn = await answer.accept(readIsMember({hubId: entity.id, userId}), error => {
      const refusal = getHubInviteErrorInfo(error, formatMessage);
      answer.trackError(`unknown reason: error code - ${refusal.code ?? 'none'}`);
      answer.tellRefusal(refusal);
      // An earlier try may have got through unheard: a member is taken inside.
      membership.revalidate({forceNew: true});
    });
    if (!isIn) return;
    answer.goInside();
    answer.tellJoined(
      formatMessage(sharedMessages.successfullyJoinedHub),
      formatMessage(sharedMessages.successfullyJoinedHubX, {name: entity.name ?? ''}),
    );
  }
  const {isAccepting: isAcceptingInvite, onIgnore} = answer;
  return {...shown, errors, isAcceptingInvite, onAccept, onIgnore};
}
