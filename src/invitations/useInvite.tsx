import {StackActions, useNavigation} from '@react-navigation/native';
import {DateTime} from 'luxon';
import {useEffect, useEffectEvent, useRef, useState} from 'react';
import {useIntl} from 'react-intl';
import {
  UserInvitationAcceptedEvent,
  UserInvitationExpiredEvent,
  UserInvitationJoinErrorEvent,
} from '#/analytics/events/actions';
import {Analytics} from '#/analytics/tracker/Analytics';
import {selectCurrentUserId} from '#/auth/currentUser/account';
import {useDeadlineOnDevice} from '#/core/hooks/useDeadlineOnDevice';
import {useHasTimePassed} from '#/core/hooks/useHasTimePassed';
import {skipIfMissing} from '#/core/requests/requestArgsHooks';
import type {AppThunk} from '#/core/requests/types';
import {getHttpStatus, isClientError} from '#/core/rest/errors';
import {useAppDispatch, useAppSelector} from '#/core/store/hooks';
import {useDispatchableAcceptInvite, useGetInviteByCode} from '#/hubs/data/invitations/hooks';
import {selectInviteByCode} from '#/hubs/data/invitations/selectors';
import type {InviteRecord} from '#/hubs/data/invitations/types';
import {sharedMessages} from '#/l10n/sharedMessages';
import {dispatchToOwnNavigator} from '#/navigation/navigationService';
import {useResultToasts} from '#/ui/feedback/useResultToasts';
import {waitForSuccess} from '#/ui/feedback/waitForSuccess';
import {useGoBack} from '#/ui/header/useGoBack';
import TextBlock from '#/ui/text/TextBlock';

type EntityType = NonNullable<InviteRecord['entity']>['type'];

/**
 * HTTP statuses which mean that the invite doesn't exist. Other errors might be temporary, so they
 * don't make the link invalid.
 */
const INVALID_INVITE_STATUSES = [400, 403, 404, 410];
const ERROR_TOAST_MS = 8000;

/**
 * Loads an invite to a tournament or hub. `entity` is this tournament or hub. If the invite isn't
 * of the given `type`, `entity` is undefined.
 */
export function useInvite(code: string | undefined, type: EntityType) {
  const inviteRequest = useGetInviteByCode(() => ({code: skipIfMissing(code)}));
  const invite = useAppSelector(state => selectInviteByCode(state, {code}));
  return {
    inviteRequest,
    invite,
    entity: invite?.entity?.type === type ? invite.entity : undefined,
    isInvalidLink: INVALID_INVITE_STATUSES.includes(getHttpStatus(inviteRequest.error) ?? 0),
  };
}

/** Reports the titles of all errors, and reports them again only if they change. */
export function useReportErrors(errors: {title: string}[], report: (reason: string) => void) {
  const titles = errors.map(({title}) => title).join('\n');
  const onError = useEffectEvent(report);
  useEffect(() => {
    if (titles) for (const title of titles.split('\n')) onError(title);
  }, [titles]);
}

/** Returns the state and the actions that both tournament invites and hub invites need. */
export function useInviteActions(code: string | undefined, type: EntityType) {
  const {formatMessage} = useIntl();
  const navigation = useNavigation();
  const goBack = useGoBack();
  const resultToasts = useResultToasts();
  const dispatch = useAppDispatch();
  const userId = useAppSelector(selectCurrentUserId);
  const {invite, entity} = useInvite(code, type);
  const {dispatchAndWait} = useDispatchableAcceptInvite();
  const [isAccepting, setIsAccepting] = useState(false);
  const hasLeftScreen = useRef(false);
  /**
   * A thunk that fetches whether the user has joined. It is set only if the user tried to accept
   * the invite and the response was lost.
   */
  const checkAfterLostResponse = useRef<AppThunk<Promise<boolean>>>(undefined);

  const entityId = entity?.id;
  const eventData = userId && entityId ? {userId, entityId, entityType: type} : undefined;
  const expiryTime = DateTime.fromISO(invite?.expiredAt ?? '').toMillis();
  const isExpired = useHasTimePassed(useDeadlineOnDevice(expiryTime));
  useEffect(() => {
    if (isExpired && userId && entityId)
      Analytics.track(UserInvitationExpiredEvent({userId, entityId, entityType: type}));
  }, [isExpired, userId, entityId, type]);

  function trackError(reason: string): void {
    if (eventData) Analytics.track(UserInvitationJoinErrorEvent({...eventData, reason}));
  }

  return {
    inviter: invite?.inviter,
    isExpired,
    isAccepting,
    trackError,
    /**
     * Accepts the invite, and returns whether the user has joined. `fetchHasJoined` must bypass the
     * cache, because the cached data was loaded before the user accepted. Once a response was lost,
     * the user might have joined anyway. From then on, an error is ignored if `fetchHasJoined`
     * returns true.
     */
    async accept(
      fetchHasJoined: AppThunk<Promise<boolean>>,
      onError: (error: unknown) => void,
    ): Promise<boolean> {
      if (!code || !eventData) return false;
      setIsAccepting(true);
      const request = dispatchAndWait({inviteId: code}).then(
        () => dispatch(fetchHasJoined),
        async error => {
          if (!isClientError(error)) checkAfterLostResponse.current ??= fetchHasJoined;
          if (!checkAfterLostResponse.current || !(await dispatch(checkAfterLostResponse.current)))
            throw error;
        },
      );
      const hasJoined = await waitForSuccess(request, onError);
      if (hasJoined) Analytics.track(UserInvitationAcceptedEvent(eventData));
      else setIsAccepting(false);
      return hasJoined;
    },
    onIgnore(): void {
      trackError('ignored by user');
      hasLeftScreen.current = true;
      goBack();
    },
    /**
     * Replaces the invite's screen with the tournament or hub, so that going back doesn't return to
     * the invite. Only the first call has an effect.
     */
    openInvitedEntity(): void {
      if (!entity || hasLeftScreen.current) return;
      hasLeftScreen.current = true;
      const {id, name} = entity;
      const target =
        type === 'hub'
          ? {screen: 'Hub', params: {id, title: name}}
          : {screen: 'Championship', params: {id}};
      if (navigation.canGoBack())
        dispatchToOwnNavigator(navigation, StackActions.replace(target.screen, target.params));
      else
        dispatchToOwnNavigator(
          navigation.getParent() ?? navigation,
          StackActions.replace('App', target),
        );
    },
    showJoinedToast: (title: string, subtitle?: string) =>
      resultToasts.showConfirmation(<TextBlock title={title} subtitle={subtitle} />),
    showErrorToast: ({title, description}: {title: string; description?: string}) =>
      resultToasts.showFailure(
        <TextBlock
          title={title}
          subtitle={description || formatMessage(sharedMessages.somethingWentWrong)}
        />,
        {
          timeout: ERROR_TOAST_MS,
          showCloseButton: true,
        },
      ),
  };
}
