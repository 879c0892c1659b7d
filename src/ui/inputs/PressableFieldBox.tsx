import {type ReactNode, type Ref, type RefObject, useImperativeHandle, useRef} from 'react';
import type {StyleProp, TextInput, ViewStyle} from 'react-native';
import {focusField} from '#/platform/focusField';
import styled from '#/ui/theme/styled';
import {alert, black, primary, sizing, theme} from '#/ui/theme/tokens';

type FieldState = {hasError: boolean; isFocused: boolean; isDark: boolean};

const Box = styled.Pressable<{$state: FieldState}>`
  flex-direction: row;
  border-width: 1px;
  border-radius: ${sizing(1)}px;
  border-color: ${({$state: {hasError, isFocused}, ...props}) => {
    if (hasError) return alert.enabled(props);
    return (isFocused ? primary.enabled : theme.alt1)(props);
  }};
  background-color: ${({$state: {isDark}, ...props}) => (isDark ? black.full : theme.alt1)(props)};
`;

/** Returns a ref to the inner text field, and also exposes the field through the given `ref`. */
export function useInnerFieldRef(ref: Ref<TextInput> | undefined) {
  const field = useRef<TextInput>(null);
  useImperativeHandle(ref, () => field.current as TextInput, []);
  return field;
}

type Props = FieldState & {
  field: RefObject<TextInput | null>;
  children: ReactNode;
  style: StyleProp<ViewStyle>;
};

/**
 * The box around a text field. Pressing anywhere in the box focuses the field, because the field
 * itself is a small target.
 */
export function PressableFieldBox({field, children, style, ...state}: Props) {
  return (
    <Box
      $state={state}
      accessible={false}
      tabIndex={-1}
      onPress={() => focusField(field.current)}
      style={style}
    >
      {children}
    </Box>
  );
}
