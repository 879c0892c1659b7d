import {type ReactNode, use} from 'react';
import {StyleSheet, Text, type TextProps} from 'react-native';
import {sanitizeChildren} from '#/l10n/bidiControls';
import type {ThemeProps} from '#/ui/theme/tokens';
import {dotCapitalI, IsUppercaseContext} from './InlineText';

/** A text in a language whose "i" keeps its dot. */
function DottedText({children, ...props}: TextProps) {
  const inheritedIsUppercase = use(IsUppercaseContext);
  const transform = StyleSheet.flatten(props.style)?.textTransform;
  const isUppercase = transform ? transform === 'uppercase' : inheritedIsUppercase;
  return (
    <IsUppercaseContext value={isUppercase}>
      <Text {...props}>{isUppercase ? dotCapitalI(children) : children}</Text>
    </IsUppercaseContext>
  );
}

/** For every view that draws text: as its language is written, whoever has written it. */
export const getTextAttrs = (props: ThemeProps & {children?: ReactNode}) =>
  props.theme.hasDottedCapitals
    ? {...sanitizeChildren(props), as: DottedText}
    : sanitizeChildren(props);
