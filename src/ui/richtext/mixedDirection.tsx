import type {ComponentProps, ComponentType, ReactNode} from 'react';
import {Platform, type StyleProp, type TextStyle} from 'react-native';
import Heading from '#/ui/text/Heading';
import Text from '#/ui/text/Text';
import styled from '#/ui/theme/styled';
import {primary, white} from '#/ui/theme/tokens';

/** Hebrew, Arabic, and Arabic's supplement and presentation forms. */
const RIGHT_TO_LEFT = /[\u0590-\u06ff\u0750-\u077f\ufe70-\ufeff]/;

/** Android finds the direction out by itself. */
const isRightToLeft = (children: ReactNode) =>
  Platform.OS === 'ios' && typeof children === 'string' && RIGHT_TO_LEFT.test(children);

type MixedProps = {children?: ReactNode; style?: StyleProp<TextStyle>};

const withDirection = <Props extends MixedProps>(View: ComponentType<Props>) =>
  function MixedDirection(props: Props) {
    const writingDirection = isRightToLeft(props.children) ? 'rtl' : 'ltr';
    return <View {...props} style={[{textAlign: 'auto', writingDirection}, props.style]} />;
  };

export type TextProps = ComponentProps<typeof Text>;

/** Text of people who write in any direction. */
export const MixedDirectionText = withDirection<TextProps>(Text);
export const MixedDirectionHeading = withDirection<ComponentProps<typeof Heading>>(Heading);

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
