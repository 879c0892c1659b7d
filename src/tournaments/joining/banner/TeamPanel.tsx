/*
 * Draws the card of the joined team. The shared banner state supplies the saved roster and its
 * size, and the tournament entry supplies the status and whether the user leads the team. Without
 * a roster the panel returns early; otherwise it shows either a single row for a solo player or
 * the full team layout. Without a provider above it, the context's default has no roster, so no
 * card appears. Pressing the captain's avatar can write the name of the check-in sheet to the
 * shared state.
 */
import type {ReactNode} from 'react';
import {useIntl} from 'react-intl';
import {Pressable, View} from 'react-native';
import {sharedMessages} from '#/l10n/sharedMessages';
import {getMacroStatus} from '#/tournaments/data/championship/macroStatus';
import {useHasReservedSlot, usePlayersRequiredRequirement} from '#/tournaments/data/joining/hooks';
import Divider from '#/ui/surfaces/Divider';
import {getHitSlop} from '#/ui/surfaces/touchTarget';
import styled from '#/ui/theme/styled';
import {sizing, space} from '#/ui/theme/tokens';
import {isCheckInDue} from '../checkin/useCheckin';
import {canStillJoin, isOpenForJoining} from '../join/rules';
import {JoinCard, JoinSection, MutedText, Row} from '../layout';
import {useTournamentEntry} from '../useTournamentEntry';
import {useTeamBanner} from './context';
import type {TeamBannerMember} from './members';
import {MemberAvatar, NamedMemberAvatar, PanelAvatar} from './PanelAvatar';
import {PlayersRequiredPanel} from './PlayersRequiredPanel';
import {EasyJoinActionSheet} from './sheets/EasyJoinActionSheet';
import {InviteActionSheet} from './sheets/InviteActionSheet';
import {ManageTeamActionSheet} from './sheets/ManageTeamActionSheet';
import {PreRegistrationRequirementsActionSheet} from './sheets/PreRegistrationRequirementsActionSheet';
import {SaveTeamActionSheet} from './sheets/SaveTeamActionSheet';
import {SelectMembersSheets} from './sheets/SelectMembersSheets';
import {ViewTeamActionSheet} from './sheets/ViewTeamActionSheet';
import {makeMemberSlots, Nickname} from './slots';
import {getFinalStatus} from './status';

const Slots = styled.View`
  flex-flow: row wrap;
  justify-content: space-evenly;
  gap: ${space.s};
  padding: ${space.xs} 0;
`;

/**
 * Shows the user's team after they have joined alone with a single press ("easy join"). The panel
 * says what the team must do next, and has buttons to manage it, to invite players and to leave.
 */
export function TeamPanel({congratulations}: {congratulations?: ReactNode}) {
  const {formatMessage} = useIntl();
  const {championshipId, currentRoster, rosterSize, subscription} = useTeamBanner();
  const {championship, isLeader} = useTournamentEntry(championshipId);
  const {isRequirementMet} = usePlayersRequiredRequirement({championshipId});
  const isOpen = isOpenForJoining(championship?.status);
  const isOver = getMacroStatus(championship?.status) === 'finished';

  // The roster is undefined without a saved entry, and also until the registration has loaded,
  // unless the tournament is over. An empty roster is still an array, so it passes this check and
  // is drawn with empty circles.
  if (!currentRoster)
    return isOver && congratulations ? <JoinSection>{congratulations}</JoinSection> : null;
  // While the tournament loads, `rosterSize` is 0, so the team layout below is used. Its
  // `rosterSize > 1` check then keeps the manage and view buttons hidden.
  if (rosterSize === 1) {
    // `player` is undefined if the roster is empty, hence the optional access below and the empty
    // circle.
    const [player] = currentRoster;
    const finalStatus = getFinalStatus(subscription?.status, championship?.status);
    const mustCheckIn =
      canStillJoin(championship?.status) && isCheckInDue({championship, subscription});
    // Before the check-in, hide the "ready" badge, because it would look as if the player had
    // already checked in.
    const isReadyHidden = Boolean(finalStatus) || (mustCheckIn && player?.ready);
    // `undefined` removes the badge, whereas `false` would show "not ready". For example, a player
    // with `ready: true` who must still check in gets no badge, but one with `ready: false` keeps
    // the "not ready" badge.
    return (
      <JoinSection testID="TeamBanner">
        <JoinCard>
          <Row>
            {player ? (
              <MemberAvatar {...player} ready={isReadyHidden ? undefined : player.ready} />
            ) : (
              <PanelAvatar isEmpty />
            )}
            <Nickname style={{flex: 1}}>{player?.nickname}</Nickname>
            {finalStatus && <MutedText>{formatMessage(sharedMessages[finalStatus])}</MutedText>}
            {isOpen && <EasyJoinActionSheet />}
          </Row>
        </JoinCard>
      </JoinSection>
    );
  }
  // This also decides whether the sheets for selecting members are mounted, so the two can't get
  // out of step. Other members get the read-only button instead, and so does the captain once the
  // tournament is over or cancelled.
  const canManage = isLeader && !isOver && championship?.status !== 'cancelled';
  // Being the captain isn't a condition, so any member can invite while places are free. A
  // `STABLE` team never gets the button, even if it has too few players.
  const canInvite = isOpen && !isRequirementMet && subscription?.team?.status !== 'STABLE';
  return (
    <JoinSection testID="TeamBanner">
      {isOver && congratulations}
      <JoinCard>
        {!isOver && (
          <>
            <PlayersRequiredPanel
              championshipId={championshipId}
              membersHaveError={currentRoster.some(({ready}) => !ready)}
            />
            <Divider />
          </>
        )}
        <Slots>
          {makeMemberSlots(rosterSize, currentRoster).map(({index, member}) =>
            member ? (
              <TeamPanelAvatar key={member.id} member={member} />
            ) : (
              <PanelAvatar key={index} isEmpty />
            ),
          )}
        </Slots>
        <Row style={{flexWrap: 'wrap'}}>
          {rosterSize > 1 && (canManage ? <ManageTeamActionSheet /> : <ViewTeamActionSheet />)}
          {isOpen && (
            // Keep the small "…" button next to "Invite". Without the outer view, phones would give
            // this row the full width, even if "Manage team" fits next to it.
            <View style={canInvite && {flexGrow: 1}}>
              <Row style={{flexWrap: 'wrap'}}>
                {canInvite && <InviteActionSheet />}
                <EasyJoinActionSheet />
              </Row>
            </View>
          )}
          {isOver && <SaveTeamActionSheet />}
        </Row>
      </JoinCard>
      {canManage && <SelectMembersSheets />}
      <PreRegistrationRequirementsActionSheet />
    </JoinSection>
  );
}

/**
 * Shows a player of the team. In a tournament with pre-registration, the badge of the captain shows
 * whether the team has a reserved slot.
 */
function TeamPanelAvatar({member}: {member: TeamBannerMember}) {
  const {formatMessage} = useIntl();
  const {championshipId, setCurrentBottomSheet} = useTeamBanner();
  const {championship, subscription, isPreRegistration} = useTournamentEntry(championshipId);
  const hasReservedSlot = useHasReservedSlot(championshipId);
  const isSlotShown = isPreRegistration && member.isLeader;
  // The slot replaces the captain's own readiness. For example, a captain with `ready: true` in a
  // team without a reserved slot is shown as not ready. Other members keep their own value.
  const ready = isSlotShown ? hasReservedSlot : member.ready;
  // The avatar is a button only while checking in can still matter: the team is registered and the
  // tournament can still be joined. Otherwise it is a plain avatar.
  if (isSlotShown && subscription?.status === 'registered' && canStillJoin(championship?.status)) {
    // `MemberAvatar` is used inside because the button already has its own label, which names the
    // action instead of the player.
    return (
      <Pressable
        accessibilityRole="button"
        accessibilityLabel={formatMessage(sharedMessages.checkInRequirement)}
        hitSlop={getHitSlop(sizing(8))}
        onPress={() => setCurrentBottomSheet('preRegistrationCheckin')}
      >
        <MemberAvatar {...member} ready={ready} />
      </Pressable>
    );
  }
  // The changed `ready` comes after the spread so that it wins. It affects both the badge and the
  // spoken status, which therefore agree.
  return <NamedMemberAvatar {...member} ready={ready} />;
}
