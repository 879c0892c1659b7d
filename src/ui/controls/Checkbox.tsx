import type {GestureResponderEvent} from 'react-native';
import {Icon} from '#/ui/media/Icon';
import {objectIcons} from '#/ui/media/systemIcons';
import {getHitSlop} from '#/ui/surfaces/touchTarget';
import styled, {themeProps} from '#/ui/theme/styled';
import {inset, primary, sizing, spaceWithoutUnits, theme, white} from '#/ui/theme/tokens';
import {getAccessibilityProps} from './getAccessibilityProps';

type State = {selected?: boolean; disabled?: boolean};

const Touch = styled.TouchableHighlight`
  padding: ${inset.xs};
  border-radius: 6px;
`;
const Box = styled.View<{$state: State}>`
  flex: 1;
  align-items: center;
  justify-content: center;
  padding: ${inset.xs};
  border-radius: ${sizing(1)}px;
  border-width: ${({$state}) => ($state.selected ? 0 : 2)}px;
  border-color: ${({$state, ...props}) => ($state.disabled ? white.disabled : white.full)(props)};
  background-color: ${({$state: {selected, disabled}, ...props}) => {
    if (!selected) return theme.body(props);
    return (disabled ? white.disabled : primary.enabled)(props);
  }};
`;

type Props = State & {
  onPress?: (event: GestureResponderEvent) => void;
  size?: 'normal' | 'large';
  accessibilityLabel?: string;
  testID?: string;
};

export default function Checkbox({
  selected = false,
  disabled = false,
  onPress,
  size = 'normal',
  accessibilityLabel,
  testID,
}: Props) {
  const side = size === 'normal' ? spaceWithoutUnits.l : spaceWithoutUnits.xl;
  return (
    <Touch
      {...getAccessibilityProps('checkbox', {checked: selected, disabled})}
      accessibilityLabel={accessibilityLabel}
      underlayColor={primary.highEmphasis(themeProps)}
      hitSlop={getHitSlop(side)}
      onPress={onPress}
      disabled={disabled}
      style={{width: side, height: side}}
      testID={testID}
    >
      <Box $state={{selected, disabled}}>
        {selected && (
          <Icon
            source={objectIcons.icon_check}
            size={spaceWithoutUnits.m}
            color={(disabled ? theme.body : white.full)(themeProps)}
          />
        )}
      </Box>
    </Touch>
  );
}
