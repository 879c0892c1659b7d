import {View, type ViewProps} from 'react-native';
import {useTextScale} from '#/platform/textScale';
import {truncateBody} from './textRules';

/**
 * Several line breaks count as one, because blank lines are rendered as a single gap. Phones also
 * break lines at the rarer characters in this pattern.
 */
const LINE_END = /[\r\n][ \r\n]*|[\v\f\u0085\u2028\u2029]/g;
const MAX_LINES = 70;

/** Shortens a text for a list row. `MAX_LINES` lines fill about two screens. */
export function truncateText(body: string, limit: number): string {
  const lineEnds = [...body.slice(0, limit).trimEnd().matchAll(LINE_END)];
  const lastVisibleEnd = lineEnds[MAX_LINES - 1];
  if (lastVisibleEnd) return `${body.slice(0, lastVisibleEnd.index)}\n...`;
  return body.length > limit ? truncateBody(body, limit) : body;
}

/**
 * The maximum height of a text in pixels, about three screens. Even a text that `truncateText` has
 * shortened can be higher if it consists of very wide characters.
 */
const MAX_HEIGHT = 2500;

/** Limits the height of a text that a user wrote, so that no text fills a whole list. */
export function HeightLimitedView({style, ...props}: ViewProps) {
  // Text of twice the size also needs twice as many lines, so the height grows with the square.
  const maxHeight = MAX_HEIGHT * useTextScale() ** 2;
  return <View style={[style, {maxHeight, overflow: 'hidden'}]} {...props} />;
}
