import styled from '#/ui/theme/styled';
import type {Theme} from '#/ui/theme/theme';
import {white} from '#/ui/theme/tokens';
import {getTextAttrs} from './textAttrs';
import {getTypographyCss} from './typographyCss';

export type TextSize = 'small' | 'normal' | 'large';
export type TextWeight = 'normal' | 'bold';
type Props = {size?: TextSize; weight?: TextWeight};

/** Small text is never bold, even with `weight="bold"`. */
const TYPOGRAPHY_NAMES = {
  small: {normal: 'smallText', bold: 'smallText'},
  normal: {normal: 'normalText', bold: 'normalTextBold'},
  large: {normal: 'largeText', bold: 'largeTextBold'},
} as const;

const getTypography = ({size = 'normal', weight = 'normal', theme}: Props & {theme: Theme}) =>
  theme.typography[TYPOGRAPHY_NAMES[size]?.[weight] ?? 'normalText'];

/** Body text in the app's font. Use it instead of React Native's `Text`. */
const Text = styled.Text.attrs(getTextAttrs)<Props>`
  ${props => getTypographyCss(getTypography(props), props.maxFontSizeMultiplier)}
  color: ${white.full};
`;

export default Text;
