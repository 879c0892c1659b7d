import type {StyleProp, ViewStyle} from 'react-native';
import styled from '#/ui/theme/styled';
import {theme} from '#/ui/theme/tokens';

const Line = styled.View`
  background-color: ${theme.alt1};
`;

type Props = {
  vertical?: boolean;
  /** Thickness of the line. Its length comes from the layout or from `style`. */
  width?: number;
  style?: StyleProp<ViewStyle>;
};

export default function Divider({vertical = false, width = 1, style}: Props) {
  return <Line style={[vertical ? {width} : {height: width}, style]} />;
}
