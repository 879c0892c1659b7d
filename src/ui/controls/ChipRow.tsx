import {ScrollView} from 'react-native';
import {SCREEN_PADDING} from '../async/screenPadding';
import {HORIZONTAL_SCROLL_PROPS} from '../surfaces/horizontalScroll';
import {sizing} from '../theme/tokens';
import Chip from './Chip';

type Props = {
  labels: readonly string[];
  /** The index of the selected chip. */
  selected: number;
  onSelect: (index: number) => void;
};

/** A horizontally scrolling row of chips, of which exactly one is selected. */
export const ChipRow = ({labels, selected, onSelect}: Props) => (
  <ScrollView
    {...HORIZONTAL_SCROLL_PROPS}
    showsHorizontalScrollIndicator={false}
    style={{flexGrow: 0}}
    contentContainerStyle={{
      gap: sizing(2),
      paddingHorizontal: SCREEN_PADDING,
      paddingVertical: sizing(3),
    }}
  >
    {labels.map((label, index) => (
      <Chip
        // biome-ignore lint/suspicious/noArrayIndexKey: chips are identified by their index
        key={index}
        label={label}
        variant={index === selected ? 'active' : 'clear'}
        onPress={() => onSelect(index)}
      />
    ))}
  </ScrollView>
);
