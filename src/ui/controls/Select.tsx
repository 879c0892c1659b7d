import {useEffect, useState} from 'react';
import {Pressable, ScrollView} from 'react-native';
import Animated, {
  Easing,
  useAnimatedStyle,
  useSharedValue,
  withTiming,
} from 'react-native-reanimated';
import {useToggle} from '#/ui/hooks/useToggle';
import {Icon} from '#/ui/media/Icon';
import {navigationIcons} from '#/ui/media/systemIcons';
import ListContent from '#/ui/surfaces/ListContent';
import {getHitSlop} from '#/ui/surfaces/touchTarget';
import Text from '#/ui/text/Text';
import styled, {themeProps} from '#/ui/theme/styled';
import {inset, interaction, sizing, space, stack, theme, white} from '#/ui/theme/tokens';
import {getAccessibilityProps} from './getAccessibilityProps';
import {getHiddenProps} from './getHiddenProps';
import {useCloseDropdown} from './useCloseDropdown';

/** The height of the field without its list. */
const HEIGHT = 42;
const MAX_HEIGHT = 220;

const ZIndexHolder = styled.View`
  z-index: 99;
`;
const MainHolder = styled.View`
  flex-direction: row;
  align-items: center;
  padding: ${inset.s};
  border: 1px solid ${interaction.hint};
  border-radius: ${space.xs};
  background-color: ${theme.alt1};
`;
const CurrentValue = styled(Text).attrs({size: 'large'})<{$disabled: boolean}>`
  flex: 1;
  color: ${({$disabled, ...props}) => ($disabled ? white.disabled : white.highEmphasis)(props)};
`;
const Clip = styled.View`
  overflow: hidden;
`;
const Content = styled.View`
  position: absolute;
  top: 0;
  left: 0;
  right: 0;
  max-height: ${MAX_HEIGHT}px;
  border-radius: ${space.xs};
  background-color: ${theme.base};
`;
const Item = styled.View<{$isLast: boolean}>`
  margin: ${({$isLast}) => ($isLast ? '0' : stack.xs)};
`;

type Props = {
  value: string;
  items: string[];
  disabled?: boolean;
  onValueChange?: (item: string, index: number) => void;
  accessibilityLabel?: string;
};

/**
 * Returns the height of the open list. It is rounded up to a multiple of 10 px, so that small
 * differences between measurements don't resize the list.
 */
export const getListHeight = (contentHeight: number) =>
  Math.min(Math.ceil(contentHeight / 10) * 10, MAX_HEIGHT);

/**
 * A field that shows the selected item. Pressing the field opens a list. The content below then
 * moves down to make room for the list.
 */
export default function Select({
  value,
  items,
  disabled = false,
  onValueChange,
  accessibilityLabel,
}: Props) {
  const [isOpen, toggle, , close] = useToggle();
  const ref = useCloseDropdown(isOpen, close);
  const [listHeight, setListHeight] = useState(0);
  const height = useSharedValue(0);
  useEffect(() => {
    if (listHeight === 0) return;
    height.value = withTiming(isOpen ? listHeight : 0, {duration: 350, easing: Easing.cubic});
  }, [isOpen, listHeight, height]);
  const listStyle = useAnimatedStyle(() => ({height: height.value}));
  const handleSelect = (item: string, index: number) => {
    onValueChange?.(item, index);
    toggle();
  };
  return (
    <ZIndexHolder ref={ref}>
      <Pressable
        {...getAccessibilityProps('combobox', {expanded: isOpen, disabled})}
        accessibilityLabel={accessibilityLabel}
        accessibilityValue={{text: value}}
        hitSlop={getHitSlop(HEIGHT)}
        onPress={toggle}
        disabled={disabled}
      >
        <MainHolder>
          <CurrentValue $disabled={disabled}>{value}</CurrentValue>
          <Icon
            source={navigationIcons.down}
            size={sizing(6)}
            color={(disabled ? white.disabled : white.mediumEmphasis)(themeProps)}
          />
        </MainHolder>
      </Pressable>
      <Animated.View style={listStyle}>
        <Clip style={{flex: 1}} {...getHiddenProps(!isOpen)}>
          <Content>
            <ScrollView
              nestedScrollEnabled
              scrollsToTop={false}
              onContentSizeChange={(_, contentHeight) =>
                setListHeight(getListHeight(contentHeight))
              }
            >
              {items.map((item, index) => (
                // biome-ignore lint/suspicious/noArrayIndexKey: items can have equal names
                <Item key={index} $isLast={index === items.length - 1}>
                  <ListContent
                    middleSlot={<Text>{item}</Text>}
                    disabled={!isOpen}
                    onPress={() => handleSelect(item, index)}
                  />
                </Item>
              ))}
            </ScrollView>
          </Content>
        </Clip>
      </Animated.View>
    </ZIndexHolder>
  );
}
