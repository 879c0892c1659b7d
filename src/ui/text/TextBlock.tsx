import type {ReactNode} from 'react';
import type {StyleProp, ViewStyle} from 'react-native';
import styled from '#/ui/theme/styled';
import {white} from '#/ui/theme/tokens';
import Overline from './Overline';
import {renderTextOrElement} from './renderTextOrElement';
import Text, {type TextSize} from './Text';

type SizeProps = {size?: TextSize};

export const Title = styled(Text).attrs({weight: 'bold'})``;

/**
 * `size` is the size of the title. Below a title of size "normal", the subtitle is "small". Below
 * any other title, the subtitle is "normal".
 */
export const Subtitle = styled(Text).attrs<SizeProps>(({size}) => ({
  size: size === 'normal' ? 'small' : 'normal',
  weight: 'normal',
}))`
  color: ${white.mediumEmphasis};
`;

const Column = styled.View`
  justify-content: center;
`;
const OverlineRow = styled.View`
  align-items: flex-start;
`;
const Row = styled.View`
  flex-direction: row;
  align-items: center;
  justify-content: flex-start;
`;

/**
 * Lets long texts wrap instead of overflowing their row. Browsers need `minWidth`, because otherwise
 * a long word never wraps.
 */
const wrap = {flexShrink: 1, minWidth: 0};

type Props = SizeProps & {
  style?: StyleProp<ViewStyle>;
  overline?: ReactNode;
  title?: ReactNode;
  titleDetail?: ReactNode;
  subtitle?: ReactNode;
  subtitleDetail?: ReactNode;
};

/** Up to three lines of text. Strings get default styles, and elements are rendered unchanged. */
export default function TextBlock({
  style,
  size = 'normal',
  overline,
  title,
  titleDetail,
  subtitle,
  subtitleDetail,
}: Props) {
  const renderDetail = (text: string | number) => (
    <Subtitle size={size} style={wrap}>
      {text}
    </Subtitle>
  );
  return (
    <Column style={style}>
      <OverlineRow>
        {renderTextOrElement(overline, text => (
          <Overline>{text}</Overline>
        ))}
      </OverlineRow>
      <Row>
        {renderTextOrElement(title, text => (
          <Title size={size} style={wrap}>
            {text}
          </Title>
        ))}
        {renderTextOrElement(titleDetail, renderDetail)}
      </Row>
      <Row>
        {renderTextOrElement(subtitle, renderDetail)}
        {renderTextOrElement(subtitleDetail, renderDetail)}
      </Row>
    </Column>
  );
}
