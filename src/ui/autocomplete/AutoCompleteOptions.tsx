import {useEffect, useEffectEvent, useRef} from 'react';
import {FlatList, type ListRenderItem, type ScrollView, StyleSheet} from 'react-native';
import {backButton} from '#/platform/backButton';
import {keepFocusProps} from '#/ui/controls/keepFocusProps';
import {MIN_TOUCH_SIZE} from '#/ui/surfaces/touchTarget';
import Text from '#/ui/text/Text';
import styled from '#/ui/theme/styled';
import {inline, inset, sizing, space, theme, white} from '#/ui/theme/tokens';

const OptionsArea = styled.View<{$isOpen: boolean}>`
  flex-shrink: 1;
  height: ${({$isOpen}) => ($isOpen ? sizing(40) : 0)}px;
  padding: 0 ${space.m};
`;
const Bottom = styled.View`
  flex: 1;
  justify-content: flex-end;
`;
const OptionsBox = styled.View<{$isOpen: boolean}>`
  flex-shrink: 1;
  ${({$isOpen, ...props}) =>
    $isOpen &&
    `max-height: 100%;
    padding: ${inset.s};
    border: ${StyleSheet.hairlineWidth}px solid ${theme.alt1(props)};
    border-radius: 2px;
    background-color: ${theme.base(props)};`}
`;
const Separator = styled.View`
  border-bottom-width: ${StyleSheet.hairlineWidth}px;
  border-bottom-color: ${theme.alt1};
`;
const Touch = styled.TouchableOpacity`
  justify-content: center;
  min-height: ${MIN_TOUCH_SIZE}px;
`;

export const Option = styled.View`
  flex-direction: row;
  align-items: center;
  padding: ${inset.s};
`;
export const OptionImage = styled.View`
  padding: ${inline.s};
`;
export const OptionText = styled(Text)`
  color: ${white.highEmphasis};
`;

export interface OptionListProps<O> {
  renderOption: ListRenderItem<O>;
  onOptionPress: (option: O) => void;
  keyExtractor: (option: O) => string;
  /** Called when the user presses Escape. */
  onHide: () => void;
}

type Props<O> = OptionListProps<O> & {
  options: readonly O[];
  /** Whether the last option is the best, so that the list must open at its end. */
  isBestLast?: boolean;
};

/** A list of suggestions above a composer. */
export default function AutoCompleteOptions<O>({
  options,
  renderOption,
  onOptionPress,
  keyExtractor,
  onHide,
  isBestLast = false,
}: Props<O>) {
  const isOpen = options.length > 0;
  const hide = useEffectEvent(onHide);
  useEffect(() => (isOpen ? backButton.onEscape(() => hide()) : undefined), [isOpen]);

  const list = useRef<FlatList<O>>(null);
  const showBest = () => {
    const scrollView = list.current?.getNativeScrollRef() as ScrollView | null | undefined;
    if (isBestLast) scrollView?.scrollToEnd({animated: false});
  };
  const showBestOfChanged = useEffectEvent(showBest);
  // Compare the keys, because the array also changes with unrelated data. The list must not scroll
  // then, because the user might be scrolling.
  const optionKeys = options.map(keyExtractor).join();
  // biome-ignore lint/correctness/useExhaustiveDependencies: other options can be equally high
  useEffect(() => showBestOfChanged(), [optionKeys]);
  return (
    <OptionsArea $isOpen={isOpen} pointerEvents="box-none">
      <Bottom pointerEvents="box-none">
        <OptionsBox $isOpen={isOpen} pointerEvents="box-none" {...keepFocusProps}>
          <FlatList
            ref={list}
            onContentSizeChange={showBest}
            data={options}
            keyExtractor={keyExtractor}
            scrollsToTop={false}
            keyboardShouldPersistTaps="handled"
            ItemSeparatorComponent={Separator}
            renderItem={row => (
              <Touch accessibilityRole="button" onPress={() => onOptionPress(row.item)}>
                {renderOption(row)}
              </Touch>
            )}
          />
        </OptionsBox>
      </Bottom>
    </OptionsArea>
  );
}
