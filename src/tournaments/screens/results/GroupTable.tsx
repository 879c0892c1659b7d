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
import {AmountWithIcon, Entrant} from '../parts';

const NAMES_WIDTH = 175;

/** By how much the names give way as the numbers come in. */
const NARROWING = 80;

const Cell = styled.View<{$isTitle?: boolean}>`
  justify-content: center;
  height: ${({$isTitle}) => ($isTitle ? sizing(9) : 65)}px;
  padding: 0 ${space.mc};
  border-bottom-width: 1px;
  border-bottom-color: ${theme.alt1};
  background-color: ${({$isTitle, ...props}) => ($isTitle ? theme.base : theme.body)(props)};
`;

const Place = styled(Text)`
  min-width: ${sizing(6)}px;
  padding-start: ${space.xs};
`;

type Value = string | number | null | undefined;

function prizeOf({prizes}: Ranking): Value {
  const prize = prizes?.[0];
  const isNamed = prize?.type === 'CUSTOM' || prize?.type === 'SHOP_ITEM';
  return isNamed ? prize.name : prize?.zelvan_points;
}

const COLUMNS = [
  ['matches', ({played}: Ranking): Value => played],
  ['won', ({won}: Ranking): Value => won],
  ['lost', ({lost}: Ranking): Value => lost],
  ['difference', ({won = 0, lost = 0}: Ranking): Value => won - lost],
  ['points', ({points}: Ranking): Value => points],
  ['prizes', prizeOf],
] as const;

const colorOf = (difference: number) =>
  difference > 0 ? premium.enabled : difference < 0 ? alert.enabled : white.full;

type NumberProps = {column: (typeof COLUMNS)[number]; ranking: Ranking};

/** The whole table is mounted, so a further page must not draw the earlier ones again. */
const NumberCell = memo(({column: [title, read], ranking}: NumberProps) => {
  const value = read(ranking);
  const isDifference = title === 'difference' && typeof value === 'number';
  return (
    <Cell style={styles.centred}>
      {title === 'prizes' && typeof value === 'number' ? (
        <AmountWithIcon>{value}</AmountWithIcon>
      ) : (
        <Text style={isDifference && {color: colorOf(value)(themeProps)}}>{value}</Text>
      )}
    </Cell>
  );
});

function PlayerCell({ranking}: {ranking: Ranking}) {
  const {formatMessage} = useIntl();
  const {position, placement} = ranking;
  const openPlaced = useOpenRankedEntity();
  const figures = COLUMNS.flatMap(([title, read]) => {
    const value = read(ranking) ?? '';
    return value === '' ? [] : `${formatMessage(sharedMessages[title])} ${value}`;
  });

  return (
    <Cell>
      <TouchableOpacity
        accessibilityRole="button"
        accessibilityLabel={[position, placement?.entity_name, ...figures].join(', ')}
        activeOpacity={0.5}
        hitSlop={getHitSlop(sizing(8))}
        onPress={() => openPlaced(placement?.entity_id, placement?.type)}
      >
        <Row>
          <Place>{position}</Place>
          <Entrant
            name={placement?.entity_name}
            avatar={placement?.entity_avatar}
            verified={placement?.entity_verified}
          />
        </Row>
      </TouchableOpacity>
    </Cell>
  );
}

/** The table of a Swiss or round-robin group. Its numbers scroll sideways under the names. */
export function GroupTable({rankings}: {rankings: readonly Ranking[]}) {
  const {formatMessage} = useIntl();
  const shift = useSharedValue(0);
  const towardsEnd = layoutDirection.isRightToLeft ? -1 : 1;
  const onScroll = useAnimatedScrollHandler(({contentOffset, contentSize, layoutMeasurement}) => {
    const way = getHorizontalOffset(contentOffset.x, contentSize.width - layoutMeasurement.width);
    shift.set(interpolate(way, [0, NAMES_WIDTH], [0, NARROWING * towardsEnd], Extrapolation.CLAMP));
  });
  const panel = useAnimatedStyle(() => ({transform: [{translateX: -shift.get()}]}));
  const contents = useAnimatedStyle(() => ({transform: [{translateX: shift.get()}]}));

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
          // Who hears the table is told these with each name, not down the columns.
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
      <Animated.View style={[styles.names, panel]}>
        <Animated.View style={contents}>
          <Cell $isTitle>
            <Row>
              <Place weight="bold">P</Place>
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
  centred: {alignItems: 'center'},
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
