import type {ComponentProps, ReactNode} from 'react';
import type {StyleProp, ViewStyle} from 'react-native';
import {Badge} from '#/ui/avatar/Badge';
import {getAccessibilityProps} from '#/ui/controls/getAccessibilityProps';
import ButtonText from '#/ui/text/ButtonText';
import styled from '#/ui/theme/styled';
import {primary, sizing, space, white} from '#/ui/theme/tokens';

const Touch = styled.TouchableOpacity.attrs({activeOpacity: 1})`
  padding: 0 ${space.s};
`;
const Row = styled.View`
  flex-direction: row;
`;
const Column = styled.View`
  align-items: center;
`;
const Label = styled(ButtonText)<{$selected: boolean}>`
  padding: ${sizing(3.75)}px ${space.s};
  color: ${({$selected, ...props}) => ($selected ? primary.enabled : white.mediumEmphasis)(props)};
`;
const Indicator = styled.View<{$selected: boolean}>`
  width: ${sizing(6)}px;
  height: ${sizing(0.5)}px;
  background-color: ${({$selected, ...props}) =>
    $selected ? primary.enabled(props) : 'transparent'};
`;

type BadgeProps = ComponentProps<typeof Badge>;

export type PrimaryNavProps = Pick<BadgeProps, 'anchorOrigin' | 'anchorOffset'> & {
  /** The label. */
  children: ReactNode;
  selected?: boolean;
  onPress?: () => void;
  badgeCount?: number;
  badgeType?: BadgeProps['type'];
  /**
   * Whether to place the badge beside the label. In this position, the badge is visible even if the
   * count is 0.
   */
  horizontalBadge?: boolean;
  style?: StyleProp<ViewStyle>;
};

/** A text tab with an optional badge. The selected tab is underlined. */
export default function PrimaryNav({
  children,
  selected = false,
  onPress,
  badgeCount,
  badgeType,
  anchorOrigin,
  anchorOffset,
  horizontalBadge = false,
  style,
}: PrimaryNavProps) {
  const badge = {anchorOrigin, anchorOffset, count: badgeCount, flexDirection: 'row'} as const;
  const hasWrappingBadge = !horizontalBadge && Boolean(badgeCount || anchorOffset || badgeType);
  const row = (
    <Row>
      <Column>
        <Label $selected={selected}>{children}</Label>
        <Indicator $selected={selected} />
      </Column>
      {horizontalBadge && (
        <Badge
          {...badge}
          type={selected ? 'primary' : badgeType}
          maxCount={999}
          showZero
          style={{alignSelf: 'flex-start'}}
        />
      )}
    </Row>
  );
  return (
    <Touch {...getAccessibilityProps('tab', {selected})} onPress={onPress} style={style}>
      {hasWrappingBadge ? (
        <Badge {...badge} type={badgeType} style={{alignItems: 'flex-start'}}>
          {row}
        </Badge>
      ) : (
        row
      )}
    </Touch>
  );
}
