import {View} from 'react-native';
import Divider from '../surfaces/Divider';
import PrimaryNavTracked from '../tabs/PrimaryNavTracked';
import styled from '../theme/styled';
import {sizing} from '../theme/tokens';

const Row = styled.ScrollView.attrs({
  horizontal: true,
  showsHorizontalScrollIndicator: false,
  contentContainerStyle: {paddingHorizontal: sizing(1)},
})`
  flex-grow: 0;
`;

/** So that a fifth tab peeps in at the edge. */
const TIGHT = {marginHorizontal: -sizing(1)};

const TIGHTER = {marginStart: -sizing(1), marginEnd: -sizing(3)};

type Props<Id> = {
  /** With long labels it takes less room between them for the last to peep in. */
  isCrowded?: boolean;
  tabs: readonly {id: Id; label: string}[];
  selected: Id;
  onSelect: (id: Id) => void;
};

/** The tabs of a page, and the line under them. Who looks at which is reported. */
export const EntityTabs = <Id extends string>({tabs, selected, onSelect, isCrowded}: Props<Id>) => (
  <View>
    <Row>
      {tabs.map(({id, label}) => (
        <PrimaryNavTracked
          key={id}
          type={id}
          style={isCrowded ? TIGHTER : TIGHT}
          selected={id === selected}
          onPress={() => onSelect(id)}
        >
          {label}
        </PrimaryNavTracked>
      ))}
    </Row>
    <Divider />
  </View>
);
