import {useNavigation} from '@react-navigation/native';
import {useIntl} from 'react-intl';
import {UserInvitationJoinErrorEvent, UserInvitationSharedEvent} from '#/analytics/events/actions';
import {Analytics} from '#/analytics/tracker/Analytics';
import {selectCurrentUserId} from '#/auth/currentUser/account';
import {useAppSelector} from '#/core/store/hooks';
import {makeZelvanLink} from '#/core/webSite';
import {useDispatchableCreateInvite} from '#/hubs/data/invitations/hooks';
import {shareLink} from '#/platform/share';
import {useResultToasts} from '#/ui/feedback/useResultToasts';

const WEEK_IN_SECONDS = 7 * 24 * 60 * 60;

/** Creates a link with which others can join the user's team, and opens the share sheet. */
export function useShareInvitation(championshipId: string, onShared: () => void) {
  const {locale} = useIntl();
  const navigation = useNavigation();
  const userId = useAppSelector(selectCurrentUserId);
  const {dispatchAndWait, isLoading} = useDispatchableCreateInvite();
  const resultToasts = useResultToasts();
  const eventData = {userId, entityId: championshipId, entityType: 'championship'};

  async function share(): Promise<void> {
    const invitationRequest = dispatchAndWait({
      entity_type: 'championship',
      entity_id: championshipId,
      type: 'tournament_participation',
      overwrite: false,
      max_uses: 0,
      max_age: WEEK_IN_SECONDS,
    });
    if (!(await resultToasts.showResult(invitationRequest))) return;
    // The request has succeeded, but `showResult` doesn't return the response. Get it from the
    // request.
    const invitation = await invitationRequest;
    // The share sheet would otherwise open above a screen that the player has opened since.
    if (!invitation?.code || !navigation.isFocused()) return;
    const shareResult = await shareLink(
      makeZelvanLink(`inv/${encodeURIComponent(invitation.code)}`, locale),
    ).catch(() => undefined);
    if (shareResult && !shareResult.isDismissed) {
      onShared();
      Analytics.track(UserInvitationSharedEvent({...eventData, target: shareResult.activity}));
    } else {
      Analytics.track(
        UserInvitationJoinErrorEvent({...eventData, reason: 'Share canceled by user'}),
      );
    }
  }
  return {share, isLoading};
}
