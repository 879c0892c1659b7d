import {type ComponentProps, createContext, type ReactNode, useContext} from 'react';
import {Platform, type StyleProp, type TextStyle} from 'react-native';
import Heading from '#/ui/text/Heading';
import Text from '#/ui/text/Text';
import styled from '#/ui/theme/styled';
import {primary, white} from '#/ui/theme/tokens';

/** Hebrew and Arabic letters, including Arabic presentation forms. */
const RIGHT_TO_LEFT = /[\u0590-\u06ff\u0750-\u077f\ufe70-\ufeff]/;

/**
 * Returns the direction of a text. Android ignores this value and detects the direction itself.
 * Browsers do the same if the value is undefined.
 */
function findDirection(children: ReactNode): TextStyle['writingDirection'] {
  if (Platform.OS === 'web') return undefined;
  const isRightToLeft =
    Platform.OS === 'ios' && typeof children === 'string' && RIGHT_TO_LEFT.test(children);
  return isRightToLeft ? 'rtl' : 'ltr';
}

type DirectedTextProps = {children?: ReactNode; style?: StyleProp<TextStyle>};

const getDirectionStyle = ({children, style}: DirectedTextProps): StyleProp<TextStyle> => [
  {textAlign: 'auto', writingDirection: findDirection(children)},
  style,
];

/**
 * The font weight of the surrounding text. Nested texts need this value, because each `Text` sets
 * its own weight.
 */
const InheritedWeightContext = createContext<TextProps['weight']>(undefined);

export type TextProps = ComponentProps<typeof Text>;

/** Shows a user's text, which can run from left to right or from right to left. */
export function MixedDirectionText({weight, ...props}: TextProps) {
  const inheritedWeight = useContext(InheritedWeightContext);
  const text = (
    <Text {...props} weight={weight ?? inheritedWeight} style={getDirectionStyle(props)} />
  );
  return weight ? <InheritedWeightContext value={weight}>{text}</InheritedWeightContext> : text;
}

export const MixedDirectionHeading = (props: ComponentProps<typeof Heading>) => (
  <Heading {...props} style={getDirectionStyle(props)} />
);

export const LargeText = styled(MixedDirectionText).attrs({size: 'large'})``;
export const Strong = styled(LargeText).attrs({weight: 'bold'})``;
export const Mention = styled(LargeText)`
  color: ${primary.enabled};
`;
export const MessageText = styled(MixedDirectionText)<{isLowEmphasis?: boolean}>`
  color: ${({isLowEmphasis, theme}) =>
    isLowEmphasis ? white.lowEmphasis({theme}) : white.highEmphasis({theme})};
`;
export const MessageMention = styled(MixedDirectionText)`
  color: ${primary.enabled};
`;
