/*
 * Draws the top of the game's page: a cover in the poster's dominant color, and above it the
 * poster, name, player count and linked account. The scroll value drives both layers, while the
 * loading state only holds back the color.
 */
import {useIntl} from 'react-intl';
import {View} from 'react-native';
import Animated, {useAnimatedStyle} from 'react-native-reanimated';
import {useSafeAreaInsets} from 'react-native-safe-area-context';
import {useAppSelector} from '#/core/store/hooks';
import {GamePoster} from '#/games/GamePoster';
import {useGamePosterAndName} from '#/games/useGamePosterAndName';
import {sharedMessages} from '#/l10n/sharedMessages';
import {SCREEN_PADDING} from '#/ui/async/screenPadding';
import {EntityCoverImage} from '#/ui/header/EntityCoverImage';
import {getCoverTransform} from '#/ui/header/getCoverTransform';
import type {ScrollAnimatedValue} from '#/ui/header/scrolling';
import Heading from '#/ui/text/Heading';
import Text from '#/ui/text/Text';
import styled from '#/ui/theme/styled';
import {sizing, space, white} from '#/ui/theme/tokens';
import {selectGamePresence} from '#/users/data/presence/selectors';
import {ConnectedAccount} from './ConnectedAccount';
import {useDominantColor} from './useDominantColor';

const Row = styled.View`
  flex-direction: row;
  align-items: center;
  gap: ${space.m};
  padding: 0 ${SCREEN_PADDING}px ${space.m};
`;
/**
 * The column takes the width that the poster leaves, so a long name wraps beside the poster.
 */
const Column = styled.View`
  flex: 1;
  gap: ${space.xs};
`;
const PlayerCount = styled(Text)`
  color: ${white.highEmphasis};
`;

/** Shows the game's poster and name on the dominant color of the poster. */
export function GameImageHeader({
  id,
  scroll,
  isLoading,
}: {
  id: string;
  scroll: ScrollAnimatedValue;
  /**
   * Whether the page's main content is still loading. The dominant color is computed afterward,
   * because the computation is slow.
   */
  isLoading: boolean;
}) {
  const {formatMessage, formatNumber} = useIntl();
  // The safe area's top inset is added to the padding below, so the content starts lower on
  // devices with a notch.
  const {top} = useSafeAreaInsets();
  const {posterUrl, name} = useGamePosterAndName(id);
  const color = useDominantColor(posterUrl, !isLoading);
  // Only an undefined count hides the text; a count of 0 is still shown.
  const playerCount = useAppSelector(state => selectGamePresence(state, {id})?.count);
  // Reanimated updates this style as the scroll value changes, without rendering the component
  // again. A fade of 0.25 gives an opacity of 0.75, and a fade of 1 hides the content.
  const fadeStyle = useAnimatedStyle(() => ({opacity: 1 - getCoverTransform(scroll.get()).fade}));
  // The cover stays outside the fading view because it gets the scroll value itself.
  return (
    <View testID="gameHeader" style={{paddingTop: top + sizing(14)}}>
      <EntityCoverImage solidColor={color} scrollAnimatedValue={scroll} />
      <Animated.View style={fadeStyle}>
        <Row>
          <GamePoster uri={posterUrl} ratio={0.75} width={102} />
          <Column>
            <Heading isScreenTitle size={5} numberOfLines={3}>
              {name}
            </Heading>
            {playerCount !== undefined && (
              <PlayerCount>
                {formatMessage(sharedMessages.xPlaying, {value: formatNumber(playerCount)})}
              </PlayerCount>
            )}
            <ConnectedAccount gameId={id} />
          </Column>
        </Row>
      </Animated.View>
    </View>
  );
}
