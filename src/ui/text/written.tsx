import {type ReactNode, use} from 'react';
import {StyleSheet, Text, type TextProps} from 'react-native';
import {legibly} from '#/l10n/legible';
import type {Themed} from '#/ui/theme/tokens';
import {dot, LosesDots} from './Words';

/** A text in a language whose "i" keeps its dot. */
function DottedText({children, ...props}: TextProps) {
  const outer = use(LosesDots);
  const transform = StyleSheet.flatten(props.style)?.textTransform;
  const losesDots = transform ? transform === 'uppercase' : outer;
  return (
    <LosesDots value={losesDots}>
      <Text {...props}>{losesDots ? dot(children) : children}</Text>
    </LosesDots>
  );
}

/** For every view that draws text: as its language is written, whoever has written it. */
export const written = (props: Themed & {children?: ReactNode}) =>
  props.theme.hasDottedCapitals ? {...legibly(props), as: DottedText} : legibly(props);
