import {type ReactNode, use} from 'react';
import {StyleSheet, Text, type TextProps} from 'react-native';
import {sanitizeChildren} from '#/l10n/bidiControls';
import type {ThemeProps} from '#/ui/theme/tokens';
import {dotCapitalI, IsUppercaseContext} from './InlineText';

/** Replaces "i" with "İ" in uppercase text, because iOS would drop the dot in Turkish. */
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

/**
 * Attributes for every text component. They preserve the dot of a capital "i" in Turkish and remove
 * bidi control characters, with which a player could imitate another player's name.
 */
export const getTextAttrs = (props: ThemeProps & {children?: ReactNode}) =>
  props.theme.hasDottedCapitals
    ? {...sanitizeChildren(props), as: DottedText}
    : sanitizeChildren(props);
