import {ScrollView} from 'react-native';
import {SCREEN_PADDING} from '../async/screenPadding';
import {HORIZONTAL_SCROLL_PROPS} from '../surfaces/horizontalScroll';
import {sizing} from '../theme/tokens';
import Chip from './Chip';

type Props = {
  labels: readonly string[];
  /** The index of the active one. */
  selected: number;
  onSelect: (index: number) => void;
};

/** One choice of several, in a row that scrolls sideways. */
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
        // biome-ignore lint/suspicious/noArrayIndexKey: a choice is its place
        key={index}
        label={label}
        variant={index === selected ? 'active' : 'clear'}
        onPress={() => onSelect(index)}
      />
    ))}
  </ScrollView>
);
