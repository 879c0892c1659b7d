import {memo} from 'react';
import {useIntl} from 'react-intl';
import {StyleSheet, TouchableOpacity, View} from 'react-native';
import Animated, {
  Extrapolation,
  interpolate,
  useAnimatedScrollHandler,
  useAnimatedStyle,
  useSharedValue,
} from 'react-native-reanimated';
import type {Ranking} from '#/hubs/data/leaderboards/types';
import {useOpenRankedEntity} from '#/hubs/leaderboard/useOpenRankedEntity';
import {sharedMessages} from '#/l10n/sharedMessages';
import {layoutDirection} from '#/platform/layoutDirection';
import {Row} from '#/tournaments/joining/layout';
import {getHorizontalOffset, HORIZONTAL_SCROLL_PROPS} from '#/ui/surfaces/horizontalScroll';
import {getHitSlop} from '#/ui/surfaces/touchTarget';
import Text from '#/ui/text/Text';
import styled, {themeProps} from '#/ui/theme/styled';
import {alert, premium, sizing, space, theme, white} from '#/ui/theme/tokens';
import {AmountWithIcon, ParticipantName} from '../sharedComponents';

const NAMES_WIDTH = 175;

/** How far the column of names moves aside when the player scrolls to the numbers. */
const MAX_NAMES_SHIFT = 80;

const Cell = styled.View<{$isTitle?: boolean}>`
  justify-content: center;
  height: ${({$isTitle}) => ($isTitle ? sizing(9) : 65)}px;
  padding: 0 ${space.mc};
  border-bottom-width: 1px;
  border-bottom-color: ${theme.alt1};
  background-color: ${({$isTitle, ...props}) => ($isTitle ? theme.base : theme.body)(props)};
`;

const Position = styled(Text)`
  min-width: ${sizing(6)}px;
  padding-start: ${space.xs};
`;

type CellValue = string | number | null | undefined;

function getPrizeValue({prizes}: Ranking): CellValue {
  const prize = prizes?.[0];
  const isNamed = prize?.type === 'CUSTOM' || prize?.type === 'SHOP_ITEM';
  return isNamed ? prize.name : prize?.zelvan_points;
}

const COLUMNS = [
  ['matches', ({played}: Ranking): CellValue => played],
  ['won', ({won}: Ranking): CellValue => won],
  ['lost', ({lost}: Ranking): CellValue => lost],
  ['difference', ({won = 0, lost = 0}: Ranking): CellValue => won - lost],
  ['points', ({points}: Ranking): CellValue => points],
  ['prizes', getPrizeValue],
] as const;

const getDifferenceColor = (difference: number) =>
  difference > 0 ? premium.enabled : difference < 0 ? alert.enabled : white.full;

type NumberProps = {column: (typeof COLUMNS)[number]; ranking: Ranking};

/** Memoized, because each new page would otherwise re-render all earlier rows of the table. */
const NumberCell = memo(({column: [title, getValue], ranking}: NumberProps) => {
  const value = getValue(ranking);
  const isDifference = title === 'difference' && typeof value === 'number';
  return (
    <Cell style={styles.centered}>
      {title === 'prizes' && typeof value === 'number' ? (
        <AmountWithIcon>{value}</AmountWithIcon>
      ) : (
        <Text style={isDifference && {color: getDifferenceColor(value)(themeProps)}}>{value}</Text>
      )}
    </Cell>
  );
});

function PlayerCell({ranking}: {ranking: Ranking}) {
  const {formatMessage} = useIntl();
  const {position, placement} = ranking;
  const openRankedEntity = useOpenRankedEntity();
  const valueTexts = COLUMNS.flatMap(([title, getValue]) => {
    const value = getValue(ranking) ?? '';
    return value === '' ? [] : `${formatMessage(sharedMessages[title])} ${value}`;
  });

  return (
    <Cell>
      <TouchableOpacity
        accessibilityRole="button"
        accessibilityLabel={[position, placement?.entity_name, ...valueTexts].join(', ')}
        activeOpacity={0.5}
        hitSlop={getHitSlop(sizing(8))}
        onPress={() => openRankedEntity(placement?.entity_id, placement?.type)}
      >
        <Row>
          <Position>{position}</Position>
          <ParticipantName
            name={placement?.entity_name}
            avatar={placement?.entity_avatar}
            verified={placement?.entity_verified}
          />
        </Row>
      </TouchableOpacity>
    </Cell>
  );
}

/** Shows the table of a Swiss or round-robin group. Its numbers scroll behind the names. */
export function GroupTable({rankings}: {rankings: readonly Ranking[]}) {
  const {formatMessage} = useIntl();
  const namesShift = useSharedValue(0);
  const directionSign = layoutDirection.isRightToLeft ? -1 : 1;
  const onScroll = useAnimatedScrollHandler(({contentOffset, contentSize, layoutMeasurement}) => {
    const scrollOffset = getHorizontalOffset(
      contentOffset.x,
      contentSize.width - layoutMeasurement.width,
    );
    namesShift.set(
      interpolate(
        scrollOffset,
        [0, NAMES_WIDTH],
        [0, MAX_NAMES_SHIFT * directionSign],
        Extrapolation.CLAMP,
      ),
    );
  });
  const panelStyle = useAnimatedStyle(() => ({transform: [{translateX: -namesShift.get()}]}));
  const contentStyle = useAnimatedStyle(() => ({transform: [{translateX: namesShift.get()}]}));

  return (
    <View>
      <Animated.ScrollView
        {...HORIZONTAL_SCROLL_PROPS}
        showsHorizontalScrollIndicator={false}
        scrollEventThrottle={16}
        onScroll={onScroll}
      >
        <View style={{width: NAMES_WIDTH}} />
        {COLUMNS.map(column => (
          // Hidden from screen readers, because each player's row already announces these numbers.
          <View key={column[0]} aria-hidden>
            <Cell $isTitle>
              <Text weight="bold">{formatMessage(sharedMessages[column[0]])}</Text>
            </Cell>
            {rankings.map(ranking => (
              <NumberCell key={ranking.id} column={column} ranking={ranking} />
            ))}
          </View>
        ))}
      </Animated.ScrollView>
      <Animated.View style={[styles.names, panelStyle]}>
        <Animated.View style={contentStyle}>
          <Cell $isTitle>
            <Row>
              <Position weight="bold">P</Position>
              <Text weight="bold">{formatMessage(sharedMessages.player)}</Text>
            </Row>
          </Cell>
          {rankings.map(ranking => (
            <PlayerCell key={ranking.id} ranking={ranking} />
          ))}
        </Animated.View>
      </Animated.View>
    </View>
  );
}

const styles = StyleSheet.create({
  centered: {alignItems: 'center'},
  names: {
    position: 'absolute',
    top: 0,
    start: 0,
    width: NAMES_WIDTH,
    overflow: 'hidden',
    borderEndWidth: 1,
    borderColor: theme.alt1(themeProps),
  },
});
