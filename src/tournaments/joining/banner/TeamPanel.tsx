import type {ReactNode} from 'react';
import {useIntl} from 'react-intl';
import {Pressable} from 'react-native';
import {sharedMessages} from '#/l10n/sharedMessages';
import {getMacroStatus} from '#/tournaments/data/championship/macroStatus';
import {useHasReservedSlot, usePlayersRequiredRequirement} from '#/tournaments/data/joining/hooks';
import Divider from '#/ui/surfaces/Divider';
import {slopFor} from '#/ui/surfaces/touchTarget';
import styled from '#/ui/theme/styled';
import {sizing, space} from '#/ui/theme/tokens';
import {isCheckInDue} from '../checkin/useCheckin';
import {canStillEnter, takesJoins} from '../join/rules';
import {Block, Muted, Row, Surface} from '../layout';
import {useEntry} from '../useEntry';
import {useTeamBanner} from './context';
import type {TeamBannerMember} from './members';
import {MemberAvatar, PanelAvatar} from './PanelAvatar';
import {PlayersRequiredPanel} from './PlayersRequiredPanel';
import {EasyJoinActionSheet} from './sheets/EasyJoinActionSheet';
import {InviteActionSheet} from './sheets/InviteActionSheet';
import {ManageTeamActionSheet} from './sheets/ManageTeamActionSheet';
import {PreRegistrationRequirementsActionSheet} from './sheets/PreRegistrationRequirementsActionSheet';
import {SaveTeamActionSheet} from './sheets/SaveTeamActionSheet';
import {SelectSheets} from './sheets/SelectSheets';
import {ViewTeamActionSheet} from './sheets/ViewTeamActionSheet';
import {Nickname, places} from './slots';
import {chooseFate} from './status';

const Slots = styled.View`
  flex-flow: row wrap;
  justify-content: space-evenly;
  gap: ${space.s};
  padding: ${space.xs} 0;
`;

/** The user's team in a tournament of easy join: who is in, what is missing, and its controls. */
export function TeamPanel({congratulations}: {congratulations?: ReactNode}) {
  const {formatMessage} = useIntl();
  const {championshipId, currentRoster, rosterSize, subscription} = useTeamBanner();
  const {championship, isLeader} = useEntry(championshipId);
  const {isRequirementMet} = usePlayersRequiredRequirement({championshipId});
  const isOpen = takesJoins(championship?.status);
  const isOver = getMacroStatus(championship?.status) === 'finished';

  if (!currentRoster) return isOver && congratulations ? <Block>{congratulations}</Block> : null;
  if (rosterSize === 1) {
    const [player] = currentRoster;
    const fate = chooseFate(subscription?.status, championship?.status);
    // A green check mark would look as if the player had already checked in.
    const mustCheckIn =
      canStillEnter(championship?.status) && isCheckInDue({championship, subscription});
    return (
      <Block testID="TeamBanner">
        <Surface>
          <Row>
            {player ? (
              <MemberAvatar
                {...player}
                ready={fate || (mustCheckIn && player.ready) ? undefined : player.ready}
              />
            ) : (
              <PanelAvatar isEmpty />
            )}
            <Nickname style={{flex: 1}}>{player?.nickname}</Nickname>
            {fate && <Muted>{formatMessage(sharedMessages[fate])}</Muted>}
            {isOpen && <EasyJoinActionSheet />}
          </Row>
        </Surface>
      </Block>
    );
  }
  const canManage = isLeader && !isOver && championship?.status !== 'cancelled';
  const canInvite = isOpen && !isRequirementMet && subscription?.team?.status !== 'STABLE';
  return (
    <Block testID="TeamBanner">
      {isOver && congratulations}
      <Surface>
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
          {places(rosterSize, currentRoster).map(({place, member}) =>
            member ? (
              <TeamPanelAvatar key={member.id} member={member} />
            ) : (
              <PanelAvatar key={place} isEmpty />
            ),
          )}
        </Slots>
        <Row style={{flexWrap: 'wrap'}}>
          {rosterSize > 1 && (canManage ? <ManageTeamActionSheet /> : <ViewTeamActionSheet />)}
          {canInvite && <InviteActionSheet />}
          {isOver && <SaveTeamActionSheet />}
          {isOpen && <EasyJoinActionSheet />}
        </Row>
      </Surface>
      {canManage && <SelectSheets />}
      <PreRegistrationRequirementsActionSheet />
    </Block>
  );
}

/** Where slots are reserved, the captain's badge tells whether the team has one. */
function TeamPanelAvatar({member}: {member: TeamBannerMember}) {
  const {formatMessage} = useIntl();
  const {championshipId, setCurrentBottomSheet} = useTeamBanner();
  const {championship, subscription, isPreRegistration} = useEntry(championshipId);
  const hasReservedSlot = useHasReservedSlot(championshipId);
  if (!isPreRegistration || !member.isLeader) return <MemberAvatar {...member} />;
  const avatar = <MemberAvatar {...member} ready={hasReservedSlot} />;
  if (subscription?.status !== 'registered' || !canStillEnter(championship?.status)) return avatar;
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={formatMessage(sharedMessages.checkInRequirement)}
      hitSlop={slopFor(sizing(8))}
      onPress={() => setCurrentBottomSheet('preRegistrationCheckin')}
    >
      {avatar}
    </Pressable>
  );
}
