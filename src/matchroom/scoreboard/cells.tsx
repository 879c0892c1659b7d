/*
 * Provides the cells of the scoreboard: column titles, faction headings, users and stat values.
 * Names and values are drawn by separate components that share one row style, so a user and their
 * stats stay level without measuring each other. Faction and user cells read live match data from
 * the store and open another screen when pressed, while stat cells draw only what they get as
 * props.
 */
import {useNavigation} from '@react-navigation/native';
import type {ComponentProps} from 'react';
import Animated from 'react-native-reanimated';
import {useAppSelector} from '#/core/store/hooks';
import {makeSelectMatchFactionUser} from '#/matchmaking/data/match/matchroomSelectors';
import {selectMatchFactionById} from '#/matchmaking/data/match/selectors';
import {SCREEN_PADDING} from '#/ui/async/screenPadding';
import {Avatar} from '#/ui/avatar/Avatar';
import {ZelvanFastImage} from '#/ui/media/ZelvanFastImage';
import Heading from '#/ui/text/Heading';
import Text from '#/ui/text/Text';
import styled from '#/ui/theme/styled';
import {sizing, space, theme, white} from '#/ui/theme/tokens';
import {FACTION_AVATAR_SIZE, useOpenFaction} from '../shared/FactionRow';
import type {WithMatchId} from '../shared/useMatchSelector';
import type {Cell, PlayerRow} from './buildScoreboard';

// The names and the numbers are rendered in separate columns. Their rows only line up because of
// these fixed heights, so texts must not wrap or grow too much.
export const FACTION_HEIGHT = sizing(14);
const TITLE_HEIGHT = sizing(9);
const ROW_HEIGHT = 50;
/**
 * Spread into each text of the cells. The font may grow to 1.5 times its size at most, and a
 * longer text is cut off after one line, so it still fits the fixed height.
 */
const ONE_LINE = {numberOfLines: 1, maxFontSizeMultiplier: 1.5};

export const COLUMN_WIDTH = 175;

/**
 * Created once for the module, so all user cells share one selector instead of making a new one on
 * each render.
 */
const selectMember = makeSelectMatchFactionUser();

export const TitleCell = styled.View`
  height: ${TITLE_HEIGHT}px;
  justify-content: center;
  padding-start: ${SCREEN_PADDING}px;
  background-color: ${theme.base};
`;
export const Title = styled(Text).attrs(ONE_LINE)`
  color: ${white.mediumEmphasis};
`;
const Row = styled.View`
  height: ${ROW_HEIGHT}px;
  justify-content: center;
  padding-start: ${SCREEN_PADDING}px;
  border-bottom-width: 1px;
  border-color: ${theme.alt1};
`;
const Value = styled(Text).attrs(ONE_LINE)`
  color: ${white.highEmphasis};
`;
/**
 * Takes the full height of its parent, so the whole height of the row reacts to a press and not
 * just the avatar and the name.
 */
const PressableRow = styled.TouchableOpacity.attrs({
  activeOpacity: 0.5,
  accessibilityRole: 'button' as const,
})`
  height: 100%;
  flex-direction: row;
  align-items: center;
  gap: ${space.s};
`;
/**
 * Only as wide as its content, up to the full width, so the empty space beside a short name
 * doesn't react to presses.
 */
const FactionLine = styled.View`
  height: ${FACTION_HEIGHT}px;
  align-self: flex-start;
  max-width: 100%;
  padding: 0 ${SCREEN_PADDING}px;
`;
/**
 * Views in React Native don't shrink by default. Without this, a long name would run past the edge
 * of the row instead of being cut off.
 */
const shrinkStyle = {flexShrink: 1};
/**
 * The width follows from the height: a height of 40 would give a width of 79.
 */
const imageStyle = {height: sizing(8), aspectRatio: 1.975, borderRadius: sizing(1)};

/**
 * The line is rendered even while the faction isn't in the store, so the rows below it don't move
 * when the name appears.
 */
export function FactionCell({matchId, factionId}: WithMatchId & {factionId: string}) {
  const faction = useAppSelector(state => selectMatchFactionById(state, {matchId, factionId}));
  const openFaction = useOpenFaction(matchId);
  return (
    <FactionLine>
      {faction && (
        <PressableRow onPress={() => openFaction(faction)}>
          <Avatar src={faction.avatar} size={FACTION_AVATAR_SIZE} />
          <Heading size={6} style={shrinkStyle} {...ONE_LINE}>
            {faction.name}
          </Heading>
        </PressableRow>
      )}
    </FactionLine>
  );
}

interface UserProps extends WithMatchId {
  factionId: string;
  player: PlayerRow;
  animatedStyle: ComponentProps<typeof Animated.View>['style'];
}

/** A replaced player is missing from the match's roster, so use the nickname from the stats. */
export function UserCell({matchId, factionId, player: {id, nickname}, animatedStyle}: UserProps) {
  // The id can be missing from the stats. The row then can't be pressed, as there is no user to
  // open, but it still shows the nickname.
  const navigation = useNavigation();
  const member = useAppSelector(state => selectMember(state, {matchId, factionId, userId: id}));
  // The animated style applies to the content only, so the row's height and its bottom border stay
  // as they are.
  return (
    <Row>
      <Animated.View style={[{flex: 1}, animatedStyle]}>
        <PressableRow disabled={!id} onPress={() => navigation.navigate('User', {id})}>
          <Avatar src={member?.avatar} size={sizing(6)} />
          <Text size="large" weight="bold" style={shrinkStyle} {...ONE_LINE}>
            {member?.nickname ?? nickname}
          </Text>
        </PressableRow>
      </Animated.View>
    </Row>
  );
}

export function StatCell({title, nickname, cell}: {title: string; nickname?: string; cell?: Cell}) {
  // A player without a value still needs an empty row, or the values of the players below would
  // move up beside the wrong names. A value of 0 comes in a cell object, so it is shown.
  if (!cell) return <Row />;
  return (
    <Row testID={`${title}-${nickname}-${cell.rawData}`}>
      {cell.type === 'media' ? (
        <ZelvanFastImage
          source={{uri: String(cell.value)}}
          contentFit="contain"
          style={imageStyle}
        />
      ) : (
        <Value accessibilityLabel={`${nickname}, ${title}: ${cell.value}`}>{cell.value}</Value>
      )}
    </Row>
  );
}
