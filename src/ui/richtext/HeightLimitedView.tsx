import {View, type ViewProps} from 'react-native';
import {useTextScale} from '#/platform/textScale';
import {truncateBody} from './textRules';

/** Blank lines are drawn as one gap. Phones begin a line after the rarer signs too. */
const LINE_END = /[\r\n][ \r\n]*|[\v\f\u0085\u2028\u2029]/g;
const MAX_LINES = 70;

/** What a row shows of a text: so many characters, in no more lines than fill two screens. */
export function truncateText(body: string, limit: number): string {
  const lineEnds = [...body.slice(0, limit).trimEnd().matchAll(LINE_END)];
  const lastVisibleEnd = lineEnds[MAX_LINES - 1];
  if (lastVisibleEnd) return `${body.slice(0, lastVisibleEnd.index)}\n...`;
  return body.length > limit ? truncateBody(body, limit) : body;
}

/** Three screens, which no text that is shortened fills, but for some signs as wide as a line. */
const MAX_HEIGHT = 2500;

/** Holds a text that somebody has written into one row of many. */
export function HeightLimitedView({style, ...props}: ViewProps) {
  // Texts twice as large take twice the lines too.
  const maxHeight = MAX_HEIGHT * useTextScale() ** 2;
  return <View style={[style, {maxHeight, overflow: 'hidden'}]} {...props} />;
}
