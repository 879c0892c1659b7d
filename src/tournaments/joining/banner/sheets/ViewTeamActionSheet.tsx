/*
 * A button and the read-only bottom sheet it opens, showing the team's current line-up. Pressing
 * the button tracks the view and makes 'viewTeam' the banner's current sheet. Players are listed
 * for any team, while the captain heading, substitutes and coach appear only for a stable one.
 * Pressing a member closes the sheet before the profile opens.
 */
import {useIntl} from 'react-intl';
import {UserViewTournamentTeamEvent} from '#/analytics/events/actions';
import {Analytics} from '#/analytics/tracker/Analytics';
import {selectCurrentUserId} from '#/auth/currentUser/account';
import {useAppSelector} from '#/core/store/hooks';
import {sharedMessages} from '#/l10n/sharedMessages';
import {WideButton} from '#/ui/buttons/WideButton';
import {Column, PanelButton} from '../../layout';
import {BannerSheet, useBannerSheet} from '../BannerSheet';
import {useTeamBanner} from '../context';
import {filterMembersById} from '../members';
import {
  omitBadges,
  PlayerSlots,
  RoleTitle,
  useBenchSettings,
  useCloseSheetAndOpenProfile,
} from '../slots';

export function ViewTeamActionSheet() {
  const {formatMessage} = useIntl();
  const {
    championshipId,
    subscription,
    currentRoster,
    allTeamMembers,
    rosterSize,
    setCurrentBottomSheet,
    closeBottomSheet,
  } = useTeamBanner();
  const userId = useAppSelector(selectCurrentUserId);
  const {maxSubstitutes, hasCoach} = useBenchSettings(championshipId);
  const sheet = useBannerSheet('viewTeam');
  const openProfile = useCloseSheetAndOpenProfile();
  const isStable = subscription?.team?.status === 'STABLE';
  // The subscription stores only ids for the bench, so the members are looked up among all team
  // members, not in the current roster.
  const substitutes = omitBadges(filterMembersById(allTeamMembers, subscription?.substitutes));

  function open() {
    Analytics.track(UserViewTournamentTeamEvent({userId, entityId: championshipId}));
    setCurrentBottomSheet('viewTeam');
  }

  // Players get no `count`, so no empty slots are drawn for them, although the heading shows the
  // required size. Substitutes show empty slots only when there are none: with a maximum of 3, two
  // substitutes give two rows, and none gives three empty slots. The coach section has one empty
  // slot until a coach is set.
  return (
    <>
      <PanelButton color="alternative" onPress={open}>
        {formatMessage(sharedMessages.viewTeam)}
      </PanelButton>
      <BannerSheet
        {...sheet}
        title={subscription?.team?.name}
        footer={
          <WideButton onPress={closeBottomSheet}>{formatMessage(sharedMessages.close)}</WideButton>
        }
      >
        <Column>
          {isStable && <RoleTitle kind="captain" count={1} />}
          <RoleTitle kind="players" count={rosterSize} />
          <PlayerSlots members={currentRoster} onPress={openProfile} />
          {isStable && maxSubstitutes > 0 && (
            <>
              <RoleTitle kind="substitutes" count={maxSubstitutes} />
              <PlayerSlots
                members={substitutes}
                count={substitutes.length || maxSubstitutes}
                onPress={openProfile}
              />
            </>
          )}
          {isStable && hasCoach && (
            <>
              <RoleTitle kind="coach" count={1} />
              <PlayerSlots
                members={omitBadges(filterMembersById(allTeamMembers, subscription?.coaches))}
                count={1}
                onPress={openProfile}
              />
            </>
          )}
        </Column>
      </BannerSheet>
    </>
  );
}
