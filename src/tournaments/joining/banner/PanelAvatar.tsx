import {useIntl} from 'react-intl';
import {Platform, View} from 'react-native';
import {sharedMessages} from '#/l10n/sharedMessages';
import {Avatar} from '#/ui/avatar/Avatar';
import {StatusBadge} from '#/ui/avatar/StatusBadge';
import {getLabelProps} from '#/ui/controls/getLabelProps';
import {appIcons} from '#/ui/media/appIcons';
import {Icon} from '#/ui/media/Icon';
import styled, {themeProps} from '#/ui/theme/styled';
import {sizing, theme, white} from '#/ui/theme/tokens';
import type {TeamBannerMember} from './members';

const EmptyCircle = styled.View`
  border: 1px dashed ${theme.alt2};
`;

const Crown = styled.View`
  position: absolute;
  bottom: 100%;
  align-self: center;
`;

interface Props {
  id?: string;
  src?: string;
  size?: number;
  isEmpty?: boolean;
  isLeader?: boolean;
  /** Whether the badge shows the player as ready. Without a value, there is no badge. */
  ready?: boolean;
}

/** Shows a team member's avatar, or an empty circle for a free place. */
export function PanelAvatar({id, src, size = sizing(8), isEmpty, isLeader, ready}: Props) {
  if (isEmpty)
    return (
      <EmptyCircle
        testID="EmptyPanelAvatar"
        style={{width: size, height: size, borderRadius: size / 2}}
      />
    );
  const avatar = (
    <View testID="PanelAvatar">
      <Avatar src={src} size={size} />
      {isLeader && (
        <Crown testID={`${id}-leader`}>
          <Icon source={appIcons.icon_leader} size={sizing(2)} color={white.full(themeProps)} />
        </Crown>
      )}
    </View>
  );
  if (ready === undefined) return avatar;
  const type = ready ? 'ready' : 'notReady';
  return (
    <StatusBadge type={type} testID={`${id}-${type}`}>
      {avatar}
    </StatusBadge>
  );
}

/** A member's avatar, for places that don't show the name next to it. */
export function NamedMemberAvatar(member: TeamBannerMember) {
  const {formatMessage} = useIntl();
  const status = formatMessage(member.ready ? sharedMessages.ready : sharedMessages.notReady);
  return (
    <View accessible {...getLabelProps(`${member.nickname ?? ''}, ${status}`)}>
      {/* Browsers would otherwise also announce the label of the badge. */}
      <View aria-hidden={Platform.OS === 'web'}>
        <MemberAvatar {...member} />
      </View>
    </View>
  );
}

export const MemberAvatar = ({id, source, isLeader, ready}: TeamBannerMember) => (
  <PanelAvatar id={id} src={source} isLeader={isLeader} ready={ready} />
);
