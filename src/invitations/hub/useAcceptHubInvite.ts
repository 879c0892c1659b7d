/*
 * Connects a hub invite code to the hub, the user's membership and the accept and ignore actions.
 * The invite supplies the hub id, which the hub and membership requests need. The hub can open in
 * two ways: an effect opens it once a membership is found, and `onAccept` opens it after joining.
 * Both use `openInvitedEntity`, which acts only once.
 */
import {useEffect, useEffectEvent} from 'react';
import {useIntl} from 'react-intl';
import type {RootState} from '#/app/rootReducer';
import {selectCurrentUserId} from '#/auth/currentUser/account';
import {skipIfMissing} from '#/core/requests/requestArgsHooks';
import type {AppThunk} from '#/core/requests/types';
import {useAppSelector} from '#/core/store/hooks';
import {useGetHub} from '#/hubs/data/hub/hooks';
import type {HubMemberRef} from '#/hubs/data/hub/types';
import {getHubInviteErrorInfo} from '#/hubs/data/invitations/errors';
import {useGetHubMembership} from '#/hubs/data/memberships/hooks';
import {getHubMembership} from '#/hubs/data/memberships/requests';
import {selectUserHubMembership} from '#/hubs/data/memberships/selectors';
import {sharedMessages} from '#/l10n/sharedMessages';
import {useInvite, useInviteActions} from '../useInvite';
import {useHubRequirementErrors} from './requirements';

/** Loads a hub's invite. Also works for users who aren't signed in. */
export function useHubInvite(code?: string) {
  const hubInvite = useInvite(code, 'hub');
  const {data: hub, isLoading} = useGetHub(() => ({hubId: skipIfMissing(hubInvite.entity?.id)}));
  return {...hubInvite, hub, isLoading: hubInvite.inviteRequest.isLoading || isLoading};
}

/**
 * Forces a new request, because `accept` needs to know the membership after the invite was
 * accepted, not an earlier cached one.
 */
const fetchIsMember =
  (memberRef: HubMemberRef): AppThunk<Promise<boolean>> =>
  async (dispatch, getState) => {
    await dispatch(getHubMembership(memberRef, {forceNew: true}));
    // The state must be read after the request has finished. Read earlier, it would still lack the
    // new membership.
    return Boolean(selectUserHubMembership(getState() as RootState, memberRef));
  };

export function useAcceptHubInvite(code?: string) {
  const {formatMessage} = useIntl();
  const userId = useAppSelector(selectCurrentUserId);
  const {entity, ...hubInvite} = useHubInvite(code);
  const inviteActions = useInviteActions(code, 'hub');
  const errors = useHubRequirementErrors(hubInvite.hub, inviteActions.trackError);
  const membership = useGetHubMembership(
    () => ({hubId: skipIfMissing(entity?.id), userId: skipIfMissing(userId)}),
    {
      staleTime: 0,
    },
  );

  // Waits for the hub as well as the membership, so the effect doesn't leave the invite before the
  // hub has loaded.
  const isMember = Boolean(membership.data && hubInvite.hub);
  // The action is a new function on each render. The effect event calls the latest one, while the
  // effect itself runs only when `isMember` changes.
  const openInvitedEntity = useEffectEvent(inviteActions.openInvitedEntity);
  useEffect(() => {
    if (isMember) openInvitedEntity();
  }, [isMember]);

  async function onAccept() {
    if (!entity || !userId) return;
    // The thunk is only created here. `accept` dispatches it after a success, or after a failure
    // once a response has been lost.
    const hasJoined = await inviteActions.accept(
      fetchIsMember({hubId: entity.id, userId}),
      error => {
        const inviteError = getHubInviteErrorInfo(error, formatMessage);
        inviteActions.trackError(`unknown reason: error code - ${inviteError.code ?? 'none'}`);
        inviteActions.showErrorToast(inviteError);
        // An earlier attempt might have succeeded although its response was lost. Refetch the
        // membership, so that the hub opens if the user is already a member.
        membership.revalidate({forceNew: true});
      },
    );
    // After a failure, the revalidation above can still turn `isMember` true. The effect then
    // opens the hub without the joined toast.
    if (!hasJoined) return;
    // The effect may have opened the hub already, because the membership check updates the store.
    // This call then does nothing, and the toast still appears.
    inviteActions.openInvitedEntity();
    inviteActions.showJoinedToast(
      formatMessage(sharedMessages.successfullyJoinedHub),
      formatMessage(sharedMessages.successfullyJoinedHubX, {name: entity.name ?? ''}),
    );
  }
  const {isAccepting: isAcceptingInvite, onIgnore} = inviteActions;
  return {...hubInvite, errors, isAcceptingInvite, onAccept, onIgnore};
}
