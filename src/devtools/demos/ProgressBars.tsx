/*
 * Draws eight progress bars, for the values 2 to 9 out of 10, chosen so that the flags combine in
 * pairs. 2 and 3 are plain, 4 and 5 locked, 6 and 7 inactive, 8 and 9 both. Within a pair the even
 * value is primary and the odd one secondary.
 */
import {ScrollView} from 'react-native';
import ProgressBar from '#/ui/progress/ProgressBar';
import Heading from '#/ui/text/Heading';
import styled from '#/ui/theme/styled';
import {inset, sizing} from '#/ui/theme/tokens';

const Bars = styled(ScrollView).attrs({contentContainerStyle: {gap: sizing(6)}})`
  padding: ${inset.m};
`;
const Row = styled.View`
  flex-direction: row;
`;

export default function ProgressBars() {
  return (
    <Bars>
      <Heading size={5}>Progress Bar</Heading>
      {[2, 3, 4, 5, 6, 7, 8, 9].map(value => (
        <Row key={value}>
          <ProgressBar
            accessibilityLabel={`${value} of 10`}
            value={value}
            maxValue={10}
            variant={value % 2 ? 'secondary' : 'primary'}
            locked={[4, 5, 8, 9].includes(value)}
            inactive={value >= 6}
          />
        </Row>
      ))}
    </Bars>
  );
}
