import type {GestureResponderEvent} from 'react-native';
import {getHitSlop} from '#/ui/surfaces/touchTarget';
import styled from '#/ui/theme/styled';
import {
  borderRadii,
  primary,
  sizing,
  spaceWithoutUnits,
  type ThemeProps,
  white,
} from '#/ui/theme/tokens';
import {getAccessibilityProps} from './getAccessibilityProps';

type State = {selected?: boolean; disabled?: boolean};

const SIZE = spaceWithoutUnits.xl;

const getColor = ({$state, ...props}: ThemeProps & {$state: State}) => {
  if ($state.disabled) return white.disabled(props);
  return ($state.selected ? primary.enabled : white.full)(props);
};

const Touch = styled.TouchableOpacity`
  width: ${SIZE}px;
  height: ${SIZE}px;
  padding: ${sizing(1.5)}px;
`;
const Ring = styled.View<{$state: State}>`
  flex: 1;
  padding: 2.96px;
  border-width: 2.37px;
  border-radius: ${borderRadii.rounded};
  border-color: ${getColor};
`;
const Dot = styled.View<{$state: State}>`
  flex: 1;
  border-radius: ${borderRadii.rounded};
  background-color: ${getColor};
`;

type Props = State & {
  onPress?: (event: GestureResponderEvent) => void;
  accessibilityLabel?: string;
  testID?: string;
};

export default function Radio({
  selected = false,
  disabled = false,
  onPress,
  accessibilityLabel,
  testID,
}: Props) {
  const state = {selected, disabled};
  return (
    <Touch
      {...getAccessibilityProps('radio', {checked: selected, disabled})}
      accessibilityLabel={accessibilityLabel}
      activeOpacity={1}
      hitSlop={getHitSlop(SIZE)}
      onPress={onPress}
      disabled={disabled}
      testID={testID}
    >
      <Ring $state={state}>{selected && <Dot $state={state} />}</Ring>
    </Touch>
  );
}
