import {FormattedMessage} from 'react-intl';
import {View} from 'react-native';
import Animated, {
  useAnimatedScrollHandler,
  useAnimatedStyle,
  useSharedValue,
} from 'react-native-reanimated';
import {sharedMessages} from '#/l10n/sharedMessages';
import {layoutDirection} from '#/platform/layoutDirection';
import {getHorizontalOffset, HORIZONTAL_SCROLL_PROPS} from '#/ui/surfaces/horizontalScroll';
import styled, {themeProps} from '#/ui/theme/styled';
import {shadow, space, theme} from '#/ui/theme/tokens';
import type {WithMatchId} from '../shared/useMatchSelector';
import {
  COLUMN_WIDTH,
  FACTION_HEIGHT,
  FactionCell,
  StatCell,
  Title,
  TitleCell,
  UserCell,
} from './cells';
import type {Scoreboard} from './table';

/** How much of their width the names give up once the numbers are scrolled. */
const NARROWING = 80;

const Block = styled.View`
  width: ${COLUMN_WIDTH}px;
  margin-bottom: ${space.m};
`;
const Over = styled.View`
  position: absolute;
  inset: 0;
`;
const Names = styled(Animated.View)`
  width: ${COLUMN_WIDTH}px;
  margin-bottom: ${space.m};
  overflow: hidden;
  background-color: ${theme.body};
`;
const raised = {boxShadow: shadow.s(themeProps)};

/** The numbers scroll sideways under the names. */
export function RoundScoreboard({
  matchId,
  scoreboard: {columns, teams},
}: WithMatchId & {scoreboard: Scoreboard}) {
  const forwards = layoutDirection.isRightToLeft ? -1 : 1;
  const shift = useSharedValue(0);
  const onScroll = useAnimatedScrollHandler(({contentOffset, contentSize, layoutMeasurement}) => {
    const way = getHorizontalOffset(contentOffset.x, contentSize.width - layoutMeasurement.width);
    const share = Math.min(Math.max(way / COLUMN_WIDTH, 0), 1);
    shift.set(forwards * NARROWING * share);
  });
  const leaving = useAnimatedStyle(() => ({transform: [{translateX: -shift.value}]}));
  const staying = useAnimatedStyle(() => ({transform: [{translateX: shift.value}]}));

  return (
    <View>
      <Animated.ScrollView
        {...HORIZONTAL_SCROLL_PROPS}
        onScroll={onScroll}
        scrollEventThrottle={16}
        contentContainerStyle={{paddingStart: COLUMN_WIDTH}}
      >
        {columns.map(({statId, title}, column) => (
          <View key={statId}>
            {teams.map(({id, players}) => (
              <Block key={id} style={{paddingTop: FACTION_HEIGHT}}>
                <TitleCell>
                  <Title>{title}</Title>
                </TitleCell>
                {players.map((player, row) => (
                  <StatCell
                    key={player.id ?? row}
                    title={title}
                    nickname={player.nickname}
                    cell={player.cells[column]}
                  />
                ))}
              </Block>
            ))}
          </View>
        ))}
      </Animated.ScrollView>
      <Over pointerEvents="box-none">
        {teams.map(({id, players}) => (
          <View key={id} pointerEvents="box-none">
            <FactionCell matchId={matchId} factionId={id} />
            <Names style={[raised, leaving]}>
              <TitleCell>
                <Animated.View style={staying}>
                  <Title>
                    <FormattedMessage {...sharedMessages.player} />
                  </Title>
                </Animated.View>
              </TitleCell>
              {players.map((player, row) => (
                <UserCell
                  key={player.id ?? row}
                  matchId={matchId}
                  factionId={id}
                  player={player}
                  animatedStyle={staying}
                />
              ))}
            </Names>
          </View>
        ))}
      </Over>
    </View>
  );
}
