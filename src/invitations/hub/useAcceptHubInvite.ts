import {useEffect, useEffectEvent, useState} from 'react';
import {useIntl} from 'react-intl';
import {selectCurrentUserId} from '#/auth/currentUser/account';
import {need} from '#/core/requests/requestArgsHooks';
import {useAppDispatch, useAppSelector} from '#/core/store/hooks';
import {useGetHub} from '#/hubs/data/hub/hooks';
import {getHubInviteErrorInfo} from '#/hubs/data/invitations/errors';
import {useGetHubMembership} from '#/hubs/data/memberships/hooks';
import {getHubMembership} from '#/hubs/data/memberships/requests';
import {sharedMessages} from '#/l10n/sharedMessages';
import {useInvite, useInviteAnswer} from '../useInvite';
import {useHubRequirementErrors} from './requirements';

/** What anybody may know of an invitation into a hub, signed in or not. */
export function useHubInvite(code?: string) {
  const found = useInvite(code, 'hub');
  const {data: hub, isLoading} = useGetHub(() => ({hubId: need(found.entity?.id)}));
  return {...found, hub, isLoading: found.read.isLoading || isLoading};
}

export function useAcceptHubInvite(code?: string) {
  const {formatMessage} = useIntl();
  const dispatch = useAppDispatch();
  const userId = useAppSelector(selectCurrentUserId);
  const {entity, ...shown} = useHubInvite(code);
  const answer = useInviteAnswer(code, 'hub');
  const errors = useHubRequirementErrors(shown.hub, answer.trackError);
  const membership = useGetHubMembership(() => ({hubId: need(entity?.id), userId: need(userId)}));
  const [isAcceptingInvite, setIsAccepting] = useState(false);

  const isMember = Boolean(membership.data && shown.hub);
  const goInside = useEffectEvent(answer.goInside);
  useEffect(() => {
    if (isMember) goInside();
  }, [isMember]);

  async function onAccept() {
    if (!entity || !userId) return;
    setIsAccepting(true);
    const isIn = await answer.accept(error => {
      const refusal = getHubInviteErrorInfo(error, formatMessage);
      answer.trackError(`unknown reason: error code - ${refusal.code ?? 'none'}`);
      answer.tellRefusal(refusal);
    });
    if (isIn) {
      // "Not a member" has only just been read, and would count as fresh on the hub's screen.
      await dispatch(getHubMembership({hubId: entity.id, userId}, {force: true}));
      answer.goInside();
      answer.tellJoined(
        formatMessage(sharedMessages.successfullyJoinedHub),
        formatMessage(sharedMessages.successfullyJoinedHubX, {name: entity.name ?? ''}),
      );
    } else {
      // Only the answer may have been lost: a member is taken inside.
      membership.revalidate({force: true});
    }
    setIsAccepting(false);
  }
  return {...shown, errors, isAcceptingInvite, onAccept, onIgnore: answer.onIgnore};
}
