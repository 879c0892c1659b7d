/*
 * Draws grey shapes in place of the factions and the body while a match is loading. The sizes are
 * fixed, since nothing is known about the match yet.
 */
import {View} from 'react-native';
import {PlaceholderBar, PlaceholderCircle} from '#/ui/async/PlaceholderRows';
import styled from '#/ui/theme/styled';
import {sizing, space, theme} from '#/ui/theme/tokens';

const Row = styled.View`
  flex-direction: row;
  align-items: center;
  justify-content: space-evenly;
`;
const Block = styled.View`
  height: ${sizing(16)}px;
  margin-bottom: ${space.s};
  border-radius: ${space.xs};
  background-color: ${theme.base};
`;

export const FactionsPlaceholder = () => (
  <Row>
    <PlaceholderCircle $size={sizing(12)} />
    <View>
      <PlaceholderBar $width={sizing(16)} />
      <PlaceholderBar $width={sizing(16)} />
    </View>
    <PlaceholderCircle $size={sizing(12)} />
  </Row>
);

/**
 * `aria-busy` tells assistive technology that this content is still loading, because the blocks
 * themselves contain no text.
 */
export const BodyPlaceholder = () => (
  <View aria-busy testID="placeholder">
    <Block />
    <Block />
  </View>
);
