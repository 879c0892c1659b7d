import type {ReactNode} from 'react';
import {Pressable, View} from 'react-native';
import {ScrollView} from 'react-native-gesture-handler';
import {useToggle} from '#/ui/hooks/useToggle';
import {Icon} from '#/ui/media/Icon';
import {navigationIcons, objectIcons} from '#/ui/media/systemIcons';
import Text from '#/ui/text/Text';
import {getScaledFontSize} from '#/ui/text/typographyCss';
import styled, {themeProps} from '#/ui/theme/styled';
import {black, interaction, primary, sizing, space, theme, white} from '#/ui/theme/tokens';
import {getAccessibilityProps} from './getAccessibilityProps';
import {useCloseDropdown} from './useCloseDropdown';

const MAX_HEIGHT = 200;

const Field = styled.View<{$isOpen: boolean}>`
  flex-direction: row;
  align-items: center;
  gap: ${space.s};
  padding: ${sizing(4)}px;
  border-width: 1px;
  border-radius: ${sizing(1)}px;
  border-color: ${({$isOpen, ...props}) => ($isOpen ? primary.enabled : interaction.hint)(props)};
  background-color: ${({$isOpen, ...props}) => ($isOpen ? black.full : theme.alt1)(props)};
`;
const Label = styled(Text)<{$disabled?: boolean}>`
  flex: 1;
  font-size: ${getScaledFontSize('15px')};
  color: ${({$disabled, ...props}) => ($disabled ? white.disabled : white.highEmphasis)(props)};
`;
const List = styled.View`
  position: absolute;
  top: 100%;
  left: 0;
  right: 0;
  max-height: ${MAX_HEIGHT}px;
  border: 1px solid ${interaction.hint};
  border-radius: ${sizing(1)}px;
  background-color: ${theme.base};
`;
const Item = styled.View`
  flex-direction: row;
  align-items: center;
  gap: ${space.s};
  min-height: ${sizing(7)}px;
  margin: ${sizing(2)}px;
`;

type DropdownItem<Value> = {label: string; value: Value; icon?: ReactNode};

type Props<Value> = {
  value: Value;
  items: DropdownItem<Value>[];
  disabled?: boolean;
  setValue: (value: Value) => void;
  onSelectItem?: (item: DropdownItem<Value>) => void;
  /** The open list covers siblings with a lower z-index. */
  zIndex?: number;
  accessibilityLabel?: string;
};

/**
 * A field with the selected item. Pressing the field opens a list that covers the content below.
 */
export default function SelectDropdown<Value extends string | number>({
  value,
  items,
  disabled = false,
  setValue,
  onSelectItem,
  zIndex = 100,
  accessibilityLabel,
}: Props<Value>) {
  const [isOpen, toggle, , close] = useToggle();
  const ref = useCloseDropdown(isOpen, close);
  const selectedItem = items.find(item => item.value === value);
  const iconColor = (disabled ? white.disabled : white.mediumEmphasis)(themeProps);
  const handleSelect = (item: DropdownItem<Value>) => {
    setValue(item.value);
    onSelectItem?.(item);
    toggle();
  };
  return (
    <View ref={ref} style={{zIndex}}>
      <Pressable
        {...getAccessibilityProps('combobox', {expanded: isOpen, disabled})}
        accessibilityLabel={accessibilityLabel}
        accessibilityValue={{text: selectedItem?.label}}
        onPress={toggle}
        disabled={disabled}
      >
        <Field $isOpen={isOpen}>
          {selectedItem?.icon}
          <Label $disabled={disabled}>{selectedItem?.label}</Label>
          <Icon source={isOpen ? navigationIcons.up : navigationIcons.down} color={iconColor} />
        </Field>
      </Pressable>
      {isOpen && (
        <List>
          {/* This `ScrollView` is from Gesture Handler, because the list extends beyond its parent.
              On Android, React Native's `ScrollView` wouldn't scroll there. */}
          <ScrollView nestedScrollEnabled scrollsToTop={false} keyboardShouldPersistTaps="handled">
            {items.map(item => (
              <Pressable
                key={item.value}
                {...getAccessibilityProps('radio', {checked: item === selectedItem})}
                onPress={() => handleSelect(item)}
              >
                <Item>
                  {item.icon}
                  <Label>{item.label}</Label>
                  {item === selectedItem && (
                    <Icon source={objectIcons.icon_check} color={iconColor} />
                  )}
                </Item>
              </Pressable>
            ))}
          </ScrollView>
        </List>
      )}
    </View>
  );
}
