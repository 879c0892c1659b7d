import {useIntl} from 'react-intl';
import {UserInvitationJoinErrorEvent, UserInvitationSharedEvent} from '#/analytics/events/actions';
import {Analytics} from '#/analytics/tracker/Analytics';
import {selectCurrentUserId} from '#/auth/currentUser/account';
import {useAppSelector} from '#/core/store/hooks';
import {makeZelvanLink} from '#/core/webSite';
import {useDispatchableCreateInvite} from '#/hubs/data/invitations/hooks';
import {shareLink} from '#/platform/share';
import {useResultToasts} from '#/ui/feedback/useResultToasts';

const A_WEEK_IN_SECONDS = 7 * 24 * 60 * 60;

/** Makes a link that lets others into the user's team, and hands it to the share sheet. */
export function useShareInvitation(championshipId: string, onShared: () => void) {
  const {locale} = useIntl();
  const userId = useAppSelector(selectCurrentUserId);
  const {dispatchAndWait, isLoading} = useDispatchableCreateInvite();
  const outcome = useResultToasts();
  const invitation = {userId, entityId: championshipId, entityType: 'championship'};

  async function share(): Promise<void> {
    const creating = dispatchAndWait({
      entity_type: 'championship',
      entity_id: championshipId,
      type: 'tournament_participation',
      overwrite: false,
      max_uses: 0,
      max_age: A_WEEK_IN_SECONDS,
    });
    const isCreated = await outcome.showResult(creating);
    const code = isCreated && (await creating)?.code;
    if (!code) return;
    const shared = await shareLink(makeZelvanLink(`inv/${encodeURIComponent(code)}`, locale)).catch(
      () => undefined,
    );
    if (shared && !shared.isDismissed) {
      onShared();
      Analytics.track(UserInvitationSharedEvent({...invitation, target: shared.activity}));
    } else {
      Analytics.track(
        UserInvitationJoinErrorEvent({...invitation, reason: 'Share canceled by user'}),
      );
    }
  }
  return {share, isLoading};
}
