import {useIsFocused} from '@react-navigation/native';
import {useEffect, useEffectEvent, useRef} from 'react';
import {useIntl} from 'react-intl';
import {selectCurrentUserId} from '#/auth/currentUser/account';
import {REFETCH_AFTER_CHANGE} from '#/core/requests/types';
import {useAppDispatch, useAppSelector} from '#/core/store/hooks';
import {RegisterGameButton} from '#/games/accounts/RegisterGameButton';
import {getHub} from '#/hubs/data/hub/requests';
import {selectHubIsInviteOnly} from '#/hubs/data/hub/selectors';
import {useDispatchableJoinHub} from '#/hubs/data/memberships/hooks';
import {getHubMembership} from '#/hubs/data/memberships/requests';
import {sharedMessages} from '#/l10n/sharedMessages';
import {EntityButton} from '#/ui/entity/EntityButtons';
import {ErrorsAccordion} from './ErrorsAccordion';
import {useHubRequirements} from './useHubRequirements';

/**
 * The button for joining a hub. If the player hasn't linked the hub's game, the button links the
 * game first and then joins the hub automatically.
 */
export function JoinHubButton({hubId}: {hubId: string}) {
  const title = useIntl().formatMessage(sharedMessages.joinHub);
  const userId = useAppSelector(selectCurrentUserId);
  const isInviteOnly = useAppSelector(state => selectHubIsInviteOnly(state, {hubId}));
  const {errorMessages, hasGameConnected, gameId} = useHubRequirements(hubId);
  const dispatch = useAppDispatch();
  const {dispatchRequest, isLoading, error} = useDispatchableJoinHub();
  const isJoinBlocked = isInviteOnly || Boolean(errorMessages?.length);

  function join() {
    if (userId && !isLoading && !isJoinBlocked) dispatchRequest({hubId, userId});
  }
  /** Whether the player has pressed "Join hub" before linking the game. */
  const isJoinRequested = useRef(false);
  // Forget the press when another screen opens, because the player might link the game there for a
  // different reason. The account is sometimes updated only after the player has returned.
  const isFocused = useIsFocused();
  useEffect(() => {
    if (!isFocused) isJoinRequested.current = false;
  }, [isFocused]);
  const joinAfterLinking = useEffectEvent(() => {
    if (isJoinRequested.current) join();
  });
  const hadGameConnected = useRef(hasGameConnected);
  // Join automatically when `hasGameConnected` changes from false to true. Don't join when it
  // changes from undefined to true, because that also happens when the hub has loaded. As a result,
  // players who link their very first game must press the button again.
  useEffect(() => {
    if (hadGameConnected.current === false && hasGameConnected) joinAfterLinking();
    hadGameConnected.current = hasGameConnected;
  }, [hasGameConnected]);
  // A failed request might still have added the player to the hub. Refetch the membership to find
  // out, because the service refuses members who join again. Also refetch the hub, because it might
  // have been deleted.
  useEffect(() => {
    if (!error || !userId) return;
    void dispatch(getHubMembership({hubId, userId}, {forceNew: true}));
    void dispatch(getHub({hubId}, REFETCH_AFTER_CHANGE));
  }, [error, hubId, userId, dispatch]);

  if (isInviteOnly) return null;
  if (gameId && !hasGameConnected)
    return (
      <RegisterGameButton
        gameId={gameId}
        message={title}
        useBottomSheet
        onPress={() => {
          isJoinRequested.current = true;
        }}
      />
    );
  return (
    <>
      <EntityButton title={title} isLoading={isLoading} disabled={isJoinBlocked} onPress={join} />
      <ErrorsAccordion errors={errorMessages} />
    </>
  );
}
