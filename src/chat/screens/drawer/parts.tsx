import Animated from 'react-native-reanimated';
import {Badge} from '#/ui/avatar/Badge';
import Heading from '#/ui/text/Heading';
import styled from '#/ui/theme/styled';
import {black, inline, inset, sizing, space, theme, white} from '#/ui/theme/tokens';

export const Holder = styled(Animated.View)`
  width: 100%;
  border-top-left-radius: ${space.xs};
  border-top-right-radius: ${space.xs};
  background-color: ${theme.base};
  box-shadow: 0 -${space.s} ${space.m} rgba(0, 0, 0, 0.48);
`;

/** Dims the screen above the drawer. */
export const Background = styled(Animated.View)<{$chatHeight: number}>`
  position: absolute;
  top: ${({$chatHeight}) => -$chatHeight}px;
  width: 100%;
  height: ${({$chatHeight}) => $chatHeight}px;
  background-color: ${black.mediumEmphasis};
`;

export const BackgroundAction = styled.Pressable`
  flex: 1;
`;

export const Handle = styled.View`
  align-self: center;
  width: ${sizing(6)}px;
  height: ${sizing(1)}px;
  margin-top: ${space.s};
  border-radius: ${sizing(1)}px;
  background-color: ${white.lowEmphasis};
`;

export const TitleHolder = styled.View`
  flex-direction: row;
  align-items: center;
  padding: ${inset.m};
`;

export const Title = styled(Heading)`
  margin: ${inline.s};
  text-align: center;
`;

export const Flex = styled.View`
  flex: 1;
`;

export const StyledBadge = styled(Badge)`
  align-self: flex-start;
`;

export const Content = styled(Animated.View)`
  flex: 1;
`;
