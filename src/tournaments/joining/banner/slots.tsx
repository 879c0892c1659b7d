import {useIntl} from 'react-intl';
import {useOpenProfile} from '#/chat/screens/people/useOpenProfile';
import {selectFeatureFlagValue} from '#/core/flags/selectors';
import {useAppSelector} from '#/core/store/hooks';
import {sharedMessages} from '#/l10n/sharedMessages';
import Button from '#/ui/buttons/Button';
import {Level} from '#/ui/media/Level';
import ListContent from '#/ui/surfaces/ListContent';
import Heading from '#/ui/text/Heading';
import Text from '#/ui/text/Text';
import styled from '#/ui/theme/styled';
import {sizing, space, theme} from '#/ui/theme/tokens';
import {MutedText, Row} from '../layout';
import {useTournamentEntry} from '../useTournamentEntry';
import {useTeamBanner} from './context';
import type {TeamBannerMember} from './members';
import {MemberAvatar} from './PanelAvatar';

export const MemberRow = styled(ListContent)`
  background-color: ${theme.base};
`;

const EmptySlot = styled.View`
  padding: ${space.l};
  border: 1px dashed ${theme.alt2};
  border-radius: ${sizing(1)}px;
`;

export const Nickname = styled(Text).attrs({weight: 'bold', numberOfLines: 1})`
  max-width: 100%;
`;

/** Returns a slot for each member, followed by empty slots until there are at least `count`. */
export const makeMemberSlots = <T,>(count: number, members: readonly T[] = []) =>
  Array.from({length: Math.max(count, members.length)}, (_, index) => ({
    index,
    member: members[index],
  }));

/** Removes the captain's crown and the ready badge, which substitutes and coaches don't have. */
export const omitBadges = (members: TeamBannerMember[] = []) =>
  members.map(({isLeader: _, ready: __, ...member}) => member);

interface PlayerSlotsProps {
  members?: TeamBannerMember[];
  count?: number;
  onPress: (id: string) => void;
}

export const PlayerSlots = ({members = [], count = members.length, onPress}: PlayerSlotsProps) =>
  makeMemberSlots(count, members).map(({index, member}) =>
    member ? (
      <MemberRow
        key={member.id}
        leftSlot={<MemberAvatar {...member} />}
        middleSlot={<Nickname>{member.nickname}</Nickname>}
        rightSlot={<Level level={member.skillLevel} size={sizing(8)} />}
        onPress={() => onPress(member.id)}
      />
    ) : (
      <EmptySlot key={index} testID="EmptySlot" />
    ),
  );

interface RoleTitleProps {
  kind: 'captain' | 'players' | 'substitutes' | 'coach';
  count: number;
  onEdit?: () => void;
}

/** Shows a role and how many players it requires or allows. */
export function RoleTitle({kind, count, onEdit}: RoleTitleProps) {
  const {formatMessage} = useIntl();
  const title = formatMessage(sharedMessages[kind]);
  const editText = formatMessage(sharedMessages.edit);
  const amountMessage =
    kind === 'captain' || kind === 'players' ? sharedMessages.xRequired : sharedMessages.xOptional;
  return (
    <>
      <Row style={{marginTop: sizing(2)}}>
        <Heading size={6}>{title}</Heading>
        <MutedText style={{flex: 1}}>· {formatMessage(amountMessage, {count})}</MutedText>
        {onEdit && (
          <Button accessibilityLabel={`${editText}: ${title}`} onPress={onEdit}>
            {editText}
          </Button>
        )}
      </Row>
      {kind === 'captain' && (
        <MutedText>{formatMessage(sharedMessages.captainDescription)}</MutedText>
      )}
    </>
  );
}

/** Closes the sheet before opening a profile, because the sheet would cover the profile. */
export function useCloseSheetAndOpenProfile() {
  const openProfile = useOpenProfile();
  const {closeBottomSheet} = useTeamBanner();
  return (id: string) => {
    closeBottomSheet();
    openProfile(id);
  };
}

/**
 * Returns how many substitutes a team can have, and whether it can have a coach. If the feature
 * flag is off, teams can have neither.
 */
export function useBenchSettings(championshipId: string) {
  const {championship} = useTournamentEntry(championshipId);
  const isEnabled = useAppSelector(state =>
    Boolean(selectFeatureFlagValue(state, {flagCode: 'MOBILE_EASY_JOIN_SUBS_AND_COACHES'})),
  );
  return {
    maxSubstitutes: (isEnabled && championship?.substitutionConfiguration?.maxSubstitutes) || 0,
    hasCoach: isEnabled && Boolean(championship?.coachesConfiguration?.enabled),
  };
}
