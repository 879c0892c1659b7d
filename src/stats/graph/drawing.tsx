/*
 * Draws the static parts of the graph: the labels, the dashed horizontal lines and one line per
 * dataset. `makePlot` turns a scale and a size into the pixel conversions that the drawing
 * functions and the cursor share. The labels are outside the plot's SVG, so they use
 * `getTopOffset` directly to stay level with the horizontal lines.
 */
import {View} from 'react-native';
import {Circle, ClipPath, Defs, G, Line, Polygon, Polyline, Rect} from 'react-native-svg';
import Text from '#/ui/text/Text';
import styled, {themeProps} from '#/ui/theme/styled';
import {sizing, white} from '#/ui/theme/tokens';
import type {Dataset, Scale} from './axis';
import {getPoints} from './series';

/** The space around the graph's content, so that dots at the edge aren't cut off. */
export const MARGIN = sizing(2);
export const CORNER_RADIUS = sizing(1);

/**
 * Pixels grow downwards, so the share is inverted: on a scale from 0 to 100, the value 75 lies a
 * quarter of the way down. The ends of the scale must differ, or this divides by zero.
 */
const getTopOffset = (value: number, {minValue, maxValue}: Scale, height: number) =>
  (height - 2 * MARGIN) * (1 - (value - minValue) / (maxValue - minValue));

/** Returns the size of the graph and functions that convert columns and values to pixels. */
export function makePlot(scale: Scale, columns: number, width: number, height: number) {
  // Five columns have four gaps between them, which puts the first and the last column on the
  // margins. A single column has no gap, so half the width avoids a division by zero.
  const widthPerItem = columns > 1 ? (width - 2 * MARGIN) / (columns - 1) : width / 2;
  return {
    width,
    height,
    widthPerItem,
    /** A single value is drawn in the middle of the graph. */
    x: (column: number) => (columns === 1 ? 1 : column) * widthPerItem + MARGIN,
    y: (value: number) => getTopOffset(value, scale, height) + MARGIN,
  };
}
export type Plot = ReturnType<typeof makePlot>;

const Label = styled(Text).attrs({size: 'small', maxFontSizeMultiplier: 1})`
  color: ${white.lowEmphasis};
`;

export function renderLabels(scale: Scale, height: number) {
  // Of several labels with the same length, the first one wins. For labels from 1375 down to 950,
  // that is "1375", which is then measured as "0000".
  const widestStep = scale.steps.reduce((a, b) => (b.length > a.length ? b : a));
  return (
    <View aria-hidden style={{paddingEnd: CORNER_RADIUS}}>
      {/* The other labels are positioned absolutely, so this one gives the column its width. */}
      <Label style={{opacity: 0}}>{widestStep.replace(/\d/g, '0')}</Label>
      {scale.steps.map(step => (
        <Label
          key={step}
          style={{position: 'absolute', top: getTopOffset(Number(step), scale, height)}}
        >
          {step}
        </Label>
      ))}
    </View>
  );
}

/**
 * The height is parsed from the label's text, so each line lies exactly at the printed number,
 * even if that number was rounded.
 */
export const renderHorizontalLines = ({steps}: Scale, {width, y}: Plot) =>
  steps.map(step => (
    <Line
      key={step}
      x1={MARGIN}
      x2={width}
      y1={y(Number(step))}
      y2={y(Number(step))}
      stroke={white.disabled(themeProps)}
      strokeDasharray="5, 10"
    />
  ));

/**
 * Matches without a value are left out, so the line runs straight across a gap, just as
 * `interpolateAt` fills it.
 */
export function renderLine({id, data, color, shadowColor}: Dataset, {x, y, height}: Plot) {
  const points = getPoints(data);
  const [first] = points;
  const last = points.at(-1);
  if (!first || !last) return null;
  const [left, right] = [x(first.column), x(last.column)];
  // Both variables hold the same object only if there is a single point, which is drawn as a dot.
  if (first === last) return <Circle key={id} cx={left} cy={y(first.value)} r={3} fill={color} />;
  const line = points.map(({column, value}) => `${x(column)},${y(value)}`).join(' ');
  // The shadow follows the line and is closed through the two bottom corners. Its ids contain the
  // dataset's id, so datasets in one graph need different ids.
  return (
    <G key={id}>
      <Defs>
        <ClipPath id={`${id}shadowMask`}>
          <Rect x={left} width={right - left} height={height} rx={CORNER_RADIUS} />
        </ClipPath>
      </Defs>
      <Polygon
        id={`${id}shadow`}
        points={`${line} ${right},${height} ${left},${height}`}
        fill={shadowColor}
        clipPath={`url(#${id}shadowMask)`}
      />
      <Polyline
        points={line}
        fill="none"
        stroke={color}
        strokeWidth={2}
        strokeLinecap="round"
        strokeLinejoin="round"
      />
    </G>
  );
}
