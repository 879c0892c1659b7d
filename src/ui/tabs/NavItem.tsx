import type {ReactNode} from 'react';
import type {StyleProp, ViewStyle} from 'react-native';
import {getAccessibilityProps} from '#/ui/controls/getAccessibilityProps';
import Text from '#/ui/text/Text';
import styled, {themeProps} from '#/ui/theme/styled';
import {primary, sizing, space, white} from '#/ui/theme/tokens';

const Pill = styled.TouchableHighlight<{$selected: boolean}>`
  padding: ${sizing(1.5)}px ${space.m};
  border-radius: ${space.xs};
  background-color: ${({$selected, ...props}) =>
    $selected ? primary.lowEmphasis(props) : 'transparent'};
`;
const Label = styled(Text).attrs({weight: 'bold'})<{$selected: boolean}>`
  color: ${({$selected, ...props}) => ($selected ? primary.enabled : white.mediumEmphasis)(props)};
`;

type Props = {
  /** The label. */
  children: ReactNode;
  selected?: boolean;
  onPress?: () => void;
  style?: StyleProp<ViewStyle>;
};

/** A pill-shaped tab that switches the content of a screen. */
export default function NavItem({children, selected = false, onPress, style}: Props) {
  return (
    <Pill
      $selected={selected}
      {...getAccessibilityProps('tab', {selected})}
      underlayColor={primary.lowEmphasis(themeProps)}
      hitSlop={PILL_HIT_SLOP}
      onPress={onPress}
      style={style}
    >
      <Label $selected={selected}>{children}</Label>
    </Pill>
  );
}

/** Enlarges the touch area of a pill by this many px on each side. */
export const PILL_HIT_SLOP = sizing(1.5);
