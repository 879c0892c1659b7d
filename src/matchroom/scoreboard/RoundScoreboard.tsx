/*
 * Draws the table of a round in two layers: a horizontal scroll view with the numbers, and an
 * overlay with the factions and names. The layers are laid out separately, so their rows line up
 * only while their heights and margins agree. Scrolling updates one shared offset, from which both
 * animated styles are derived, and which makes the column of names narrower to leave more space
 * for the numbers.
 */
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
import type {Scoreboard} from './buildScoreboard';
import {
  COLUMN_WIDTH,
  FACTION_HEIGHT,
  FactionCell,
  StatCell,
  Title,
  TitleCell,
  UserCell,
} from './cells';

/** How much narrower the column of names becomes when the numbers are scrolled. */
const NAMES_SHRINK_WIDTH = 80;

/**
 * One team within one stat. The padding that is added at the top leaves space for the faction,
 * which is drawn in the overlay.
 */
const TeamColumn = styled.View`
  width: ${COLUMN_WIDTH}px;
  margin-bottom: ${space.m};
`;
/**
 * This covers the whole table, so it is rendered with `box-none`, which lets touches beside the
 * names reach the scroll view below.
 */
const Overlay = styled.View`
  position: absolute;
  inset: 0;
`;
/**
 * The width and the bottom margin must be those of `TeamColumn`. With another margin, the names of
 * the second team would no longer be next to their numbers.
 */
const NamesColumn = styled(Animated.View)`
  width: ${COLUMN_WIDTH}px;
  margin-bottom: ${space.m};
  overflow: hidden;
  background-color: ${theme.body};
`;
const raisedStyle = {boxShadow: shadow.s(themeProps)};

/** The stats of one round. The numbers can be scrolled horizontally and move behind the names. */
export function RoundScoreboard({
  matchId,
  scoreboard: {columns, teams},
}: WithMatchId & {scoreboard: Scoreboard}) {
  // The names are on the right in right-to-left layouts, so the column has to move the other way
  // there.
  const directionSign = layoutDirection.isRightToLeft ? -1 : 1;
  const namesOffset = useSharedValue(0);
  const onScroll = useAnimatedScrollHandler(({contentOffset, contentSize, layoutMeasurement}) => {
    const scrollOffset = getHorizontalOffset(
      contentOffset.x,
      contentSize.width - layoutMeasurement.width,
    );
    // Limited to the range from 0 to 1, because the offset can be negative when the list bounces,
    // and exceeds one column when there are many stats. Half a column gives 0.5, and thus an
    // offset of 40 below.
    const scrollProgress = Math.min(Math.max(scrollOffset / COLUMN_WIDTH, 0), 1);
    namesOffset.set(directionSign * NAMES_SHRINK_WIDTH * scrollProgress);
  });
  // The two styles cancel each other out. At an offset of 40, the column moves 40 to the left and
  // its content 40 back to the right, so the names stay in place while the far edge of the column
  // cuts them off. Using transforms avoids a new layout in each frame.
  const namesStyle = useAnimatedStyle(() => ({transform: [{translateX: -namesOffset.value}]}));
  const nameContentStyle = useAnimatedStyle(() => ({transform: [{translateX: namesOffset.value}]}));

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
              <TeamColumn key={id} style={{paddingTop: FACTION_HEIGHT}}>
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
              </TeamColumn>
            ))}
          </View>
        ))}
      </Animated.ScrollView>
      <Overlay pointerEvents="box-none">
        {teams.map(({id, players}) => (
          <View key={id} pointerEvents="box-none">
            <FactionCell matchId={matchId} factionId={id} />
            <NamesColumn style={[raisedStyle, namesStyle]}>
              <TitleCell>
                <Animated.View style={nameContentStyle}>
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
                  animatedStyle={nameContentStyle}
                />
              ))}
            </NamesColumn>
          </View>
        ))}
      </Overlay>
    </View>
  );
}
