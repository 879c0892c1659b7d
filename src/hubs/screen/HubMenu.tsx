/*
 * Renders the "More" button in a hub's header and the action sheet that it opens. `isOpen` is the
 * only state kept here; the follow state comes from `useFollowToggle`, and leaving goes through a
 * confirmation in the shared modal. Sharing, leaving and starting to follow close the sheet,
 * whereas unfollowing keeps it open.
 */
import {useState} from 'react';
import {useIntl} from 'react-intl';
import {trackShare} from '#/analytics/trackShare';
import {selectCurrentUserId, selectLanguage} from '#/auth/currentUser/account';
import {useHasJustChanged} from '#/core/hooks/useHasJustChanged';
import logger from '#/core/log/logger';
import {useAppSelector} from '#/core/store/hooks';
import {makeZelvanLink} from '#/core/webSite';
import type {Hub} from '#/hubs/data/hub/types';
import {useDispatchableLeaveHub} from '#/hubs/data/memberships/hooks';
import {sharedMessages} from '#/l10n/sharedMessages';
import {shareLink} from '#/platform/share';
import {refetch} from '#/ui/async/loadingState';
import {DangerButtons} from '#/ui/feedback/DangerButtons';
import {useModal} from '#/ui/feedback/useModal';
import {type FadeStyle, MoreButton} from '#/ui/header/FadingButton';
import {appIcons} from '#/ui/media/appIcons';
import ActionSheet, {Action} from '#/ui/sheets/ActionSheet';
import Text from '#/ui/text/Text';
import {themeProps} from '#/ui/theme/styled';
import {alert} from '#/ui/theme/tokens';
import {useFollowToggle} from '#/users/data/followship/hooks';

/**
 * `isFollowing` is undefined as long as the answer isn't known, which is different from `false`:
 * both show "Follow", but only `false` allows a press.
 */
type FollowActionProps = {isFollowing: boolean | undefined; onPress: () => void};

/**
 * Always visible, so that the other actions never move. Disabled until it is known whether the player
 * follows the organizer, and for a moment after the text has changed.
 */
function FollowAction({isFollowing, onPress}: FollowActionProps) {
  const {formatMessage} = useIntl();
  // Compares the text rather than `isFollowing` itself. A change from undefined to `false` keeps
  // "Follow" and causes no pause, but a change from undefined to `true` swaps the text under the
  // player's finger and does.
  const hasJustChanged = useHasJustChanged(isFollowing ? 'unfollow' : 'follow');
  return (
    <Action
      icon={isFollowing ? appIcons.icon_close : appIcons.icon_check_alone}
      text={formatMessage(isFollowing ? sharedMessages.unfollow : sharedMessages.follow)}
      disabled={isFollowing === undefined || hasJustChanged}
      onPress={onPress}
    />
  );
}

/** The menu for members of a hub: share the hub, follow its organizer, or leave the hub. */
export function HubMenu({hub, fadeStyle}: {hub: Hub; fadeStyle: FadeStyle}) {
  const {guid: hubId, organizerGuid: organizerId} = hub;
  const name = hub.name ?? '';
  const {formatMessage} = useIntl();
  const modal = useModal();
  const [isOpen, setIsOpen] = useState(false);
  const closeMenu = () => setIsOpen(false);
  const userId = useAppSelector(selectCurrentUserId);
  const language = useAppSelector(selectLanguage);
  const {
    isFollowing,
    toggle,
    followshipRequest: followRequest,
  } = useFollowToggle(organizerId ?? undefined);
  const leaveRequest = useDispatchableLeaveHub();

  function shareHub() {
    closeMenu();
    // Both parts are encoded, because a name such as "A/B" would otherwise add another segment to
    // the path. It becomes "A%2FB".
    const path = `/hub/${encodeURIComponent(hubId)}/${encodeURIComponent(name)}`;
    const url = makeZelvanLink(path, language);
    // `logger.warn` is the second argument of `then`, so it receives a rejection of `shareLink`,
    // but not an error thrown while tracking.
    shareLink(url, name).then(shareResult => {
      // Without an `activity`, the user might have canceled sharing. Android never reports an
      // `activity`, so shares on Android aren't tracked.
      if (shareResult.activity) trackShare(shareResult, {url});
    }, logger.warn);
  }

  function openMenu() {
    // Opening the menu retries a follow state that failed to load. Without this, "Follow" could
    // stay disabled, since nothing else in the menu repeats the request. If the state is already
    // known, an error doesn't trigger a refetch.
    if (followRequest.error && isFollowing === undefined) refetch(followRequest);
    setIsOpen(true);
  }

  function toggleFollowing() {
    toggle();
    // `isFollowing` still has the value from before `toggle`, because it belongs to the current
    // render. The menu thus closes when the player starts to follow.
    if (!isFollowing) closeMenu();
  }

  // The request needs the ID of the user, so nothing happens without one. The sheet is closed
  // before the modal opens, so that they aren't both open. Only `leave`, the handler of the
  // confirm button, sends the request, and it closes the modal first.
  function confirmLeave() {
    if (!userId) return;
    closeMenu();
    const leave = () => {
      modal.close();
      leaveRequest.dispatchRequest({hubId, userId});
    };
    modal.open({
      title: formatMessage(sharedMessages.confirmLeave),
      showCloseButton: false,
      content: (
        <Text style={{textAlign: 'center'}}>
          {formatMessage(sharedMessages.leaveHubDescription)}
        </Text>
      ),
      buttons: <DangerButtons onPress={leave}>{formatMessage(sharedMessages.leave)}</DangerButtons>,
    });
  }

  return (
    <>
      <MoreButton fadeStyle={fadeStyle} testID="hubMenu" onPress={openMenu} />
      <ActionSheet
        isVisible={isOpen}
        onClose={closeMenu}
        title={formatMessage(sharedMessages.menu)}
      >
        <Action
          icon={appIcons.share}
          text={formatMessage(sharedMessages.share)}
          onPress={shareHub}
        />
        <FollowAction isFollowing={isFollowing} onPress={toggleFollowing} />
        <Action
          icon={appIcons.icon_leave}
          color={alert.enabled(themeProps)}
          text={formatMessage(sharedMessages.leaveHub)}
          onPress={confirmLeave}
        />
        <Action variant="button" text={formatMessage(sharedMessages.close)} onPress={closeMenu} />
      </ActionSheet>
    </>
  );
}
