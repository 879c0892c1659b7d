import {type ReactNode, useEffect, useEffectEvent, useState} from 'react';
import {View} from 'react-native';
import {Gesture, GestureDetector} from 'react-native-gesture-handler';
import Svg, {Circle, Line} from 'react-native-svg';
import {themeProps} from '#/ui/theme/styled';
import {premium, primary, white} from '#/ui/theme/tokens';
import {NO_VALUE} from '../data/formatStat';
import {type Dataset, prepareData} from './axis';
import {
  CORNER_RADIUS,
  MARGIN,
  makePlot,
  type Plot,
  renderHorizontalLines,
  renderLabels,
  renderLine,
} from './drawing';
import {
  alignToEnd,
  getPoints,
  interpolateAt,
  type Point,
  prepareValueToShow,
  snapToColumn,
} from './series';

/** The style of the line for the player whose stats are shown. */
export const FIRST_LINE = {
  id: 'customId1',
  color: primary.enabled(themeProps),
  shadowColor: primary.lowEmphasis(themeProps),
};
/** The style of the line for another player, with whom the first player is compared. */
export const SECOND_LINE = {
  id: 'customId2',
  color: premium.enabled(themeProps),
  shadowColor: premium.lowEmphasis(themeProps),
};

/** The values to show, by dataset id. */
export type GraphValues = Record<string, string>;

type Props = {
  datasets: readonly Dataset[];
  /** Receives the values at the cursor or, while the graph isn't touched, the latest values. */
  onValueChange?: (values: GraphValues) => void;
  height?: number;
  /** Whether to round values down. Only used if `navigationType` is `interpolated`. */
  roundCurrentValue?: boolean;
  /** Whether the cursor jumps from match to match (`fixed`) or slides along the lines. */
  navigationType?: 'fixed' | 'interpolated';
};

/** A line graph whose lines all end at the right edge. A cursor follows the finger. */
export function Graph({datasets, height = 300, ...cursorProps}: Props) {
  const [width, setWidth] = useState(0);
  const axis = prepareData(datasets);
  const columnCount = axis.maxDataset?.data.length ?? 0;
  const alignedDatasets = datasets.map(dataset => ({
    ...dataset,
    data: alignToEnd(dataset.data, columnCount),
  }));
  const plot = makePlot(axis, columnCount, width, height);
  return (
    <View style={{flexDirection: 'row', height}}>
      {renderLabels(axis, height)}
      <View
        testID="graph"
        style={{flex: 1, overflow: 'hidden', borderRadius: CORNER_RADIUS}}
        onLayout={({nativeEvent}) => setWidth(nativeEvent.layout.width)}
      >
        {width > 0 && (
          <GraphCanvas datasets={alignedDatasets} plot={plot} {...cursorProps}>
            {renderHorizontalLines(axis, plot)}
            {alignedDatasets.map(dataset => renderLine(dataset, plot))}
          </GraphCanvas>
        )}
      </View>
    </View>
  );
}

const DRAG_THRESHOLD = 4;

/**
 * Tracks the finger's position and the dot on each line at that position. If `isFixed` is set, dots
 * jump from value to value. Otherwise, they slide along the lines.
 */
function useCursor(datasets: readonly Dataset[], plot: Plot, isFixed: boolean) {
  const [cursor, setCursor] = useState<{x: number; dots: (Point | undefined)[]}>();
  const moveCursor = ({x}: {x: number}) => {
    const position = x / plot.widthPerItem;
    setCursor(previousCursor => ({
      x,
      dots: datasets.map(({data}, index) =>
        isFixed
          ? snapToColumn(data, position, previousCursor?.dots[index])
          : interpolateAt(data, position),
      ),
    }));
  };
  return {cursor, moveCursor, hideCursor: () => setCursor(undefined)};
}

/**
 * Shows the cursor on top of the lines in `children`. The cursor has its own component, so that the
 * lines aren't redrawn whenever it moves.
 */
function GraphCanvas({
  datasets,
  plot,
  onValueChange,
  roundCurrentValue = false,
  navigationType = 'fixed',
  children,
}: Props & {plot: Plot; children: ReactNode}) {
  const isFixed = navigationType === 'fixed';
  const {cursor, moveCursor, hideCursor} = useCursor(datasets, plot, isFixed);
  const pan = Gesture.Pan()
    .runOnJS(true)
    .activeOffsetX([-DRAG_THRESHOLD, DRAG_THRESHOLD])
    .onStart(moveCursor)
    .onUpdate(moveCursor)
    .onFinalize(hideCursor);

  const values = Object.fromEntries(
    datasets.map(({id, data}, i) => {
      const point = cursor ? cursor.dots[i] : getPoints(data).at(-1);
      if (!point) return [id, NO_VALUE];
      return [
        id,
        cursor && !isFixed
          ? prepareValueToShow(point.value, roundCurrentValue)
          : String(point.value),
      ];
    }),
  );
  // Compare the values as a string. Otherwise, a parent that creates new datasets whenever it
  // receives values would cause an endless loop.
  const valuesKey = JSON.stringify(values);
  const reportValues = useEffectEvent(() => onValueChange?.(values));
  useEffect(() => {
    if (valuesKey) reportValues();
  }, [valuesKey]);

  const color = white.full(themeProps);
  const lineX = cursor && cursor.x + (isFixed ? 0 : MARGIN);
  return (
    <GestureDetector gesture={pan}>
      <View collapsable={false}>
        <Svg width={plot.width} height={plot.height}>
          {children}
          {cursor?.dots.some(Boolean) && (
            <Line x1={lineX} x2={lineX} y1={0} y2={plot.height} stroke={color} />
          )}
          {datasets.map(({id}, i) => {
            const dot = cursor?.dots[i];
            return (
              dot && (
                <Circle
                  key={id}
                  cx={plot.x(dot.column)}
                  cy={plot.y(dot.value)}
                  r={3.5}
                  fill={color}
                />
              )
            );
          })}
        </Svg>
      </View>
    </GestureDetector>
  );
}
