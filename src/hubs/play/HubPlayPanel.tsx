/*
 * Draws the card of a hub's queue: the game's background image, a gradient over it, and then the
 * queue count, game title, status line and button. The card requests the hub and its queues
 * itself. The hub leads to the game id, which in turn selects the title and the image. The card
 * doesn't decide what the player can do; the caller passes the button, the status and whether to
 * show the count.
 */
import {type ReactNode, useId} from 'react';
import {useIntl} from 'react-intl';
import {StyleSheet, View} from 'react-native';
import Svg, {Defs, LinearGradient, Rect, Stop} from 'react-native-svg';
import {useAppSelector} from '#/core/store/hooks';
import {selectGameLandingPageBackground, selectGameShortLabel} from '#/games/data/config/selectors';
import {useGetHub} from '#/hubs/data/hub/hooks';
import {selectHubGame} from '#/hubs/data/hub/selectors';
import {sharedMessages} from '#/l10n/sharedMessages';
import {useGetQueuesByEntity} from '#/matchmaking/data/queues/hooks';
import {layoutDirection} from '#/platform/layoutDirection';
import Tag from '#/ui/controls/Tag';
import {appIcons} from '#/ui/media/appIcons';
import {Icon} from '#/ui/media/Icon';
import {ZelvanFastImage} from '#/ui/media/ZelvanFastImage';
import Heading from '#/ui/text/Heading';
import Overline from '#/ui/text/Overline';
import Text from '#/ui/text/Text';
import styled, {themeProps} from '#/ui/theme/styled';
import {sizing, space, theme, white} from '#/ui/theme/tokens';
import {getHubQueuesArgs, useActiveQueue} from '../useActiveQueue';

/**
 * The hidden overflow cuts the image and the gradient off at the rounded corners.
 */
const Card = styled.View`
  overflow: hidden;
  border: 1px solid ${theme.alt1};
  border-radius: ${sizing(1)}px;
`;
const Content = styled.View`
  gap: ${space.s};
  padding: ${space.m};
`;
const Row = styled.View`
  flex-direction: row;
  align-items: center;
  gap: ${space.xs};
  margin-bottom: ${space.s};
`;
/**
 * Lets a long status shrink to the row's width. By default, React Native would let it overflow.
 */
const Status = styled(Overline)`
  flex-shrink: 1;
`;

/**
 * Covers the image with the background color, so that the texts are readable. The color fades out
 * toward the top right corner or, in right-to-left layouts, the top left corner.
 */
function ImageGradient() {
  // In a browser, SVG ids are shared by the whole page, so each gradient needs a unique id.
  const id = `grad${useId().replace(/\W/g, '')}`;
  // Theme colors are functions of the styled props, but an SVG stop needs the plain color.
  const color = theme.body(themeProps);
  const start = layoutDirection.isRightToLeft ? 1 : 0;
  // The vector starts at a bottom corner: from (0, 1) to (1, 0) or, right to left, from (1, 1) to
  // (0, 0). The color is solid for the first quarter, at 75% opacity at 0.45 and gone from 0.6 on.
  return (
    <Svg style={StyleSheet.absoluteFill} width="100%" height="100%">
      <Defs>
        <LinearGradient id={id} x1={start} y1="1" x2={1 - start} y2="0">
          <Stop offset={0.25} stopColor={color} stopOpacity={1} />
          <Stop offset={0.45} stopColor={color} stopOpacity={0.75} />
          <Stop offset={0.6} stopColor={color} stopOpacity={0} />
        </LinearGradient>
      </Defs>
      <Rect width="100%" height="100%" fill={`url(#${id})`} />
    </Svg>
  );
}

type Props = {
  hubId: string;
  button: ReactNode;
  /** Replaces the queue's name and region. */
  statusLabel?: ReactNode;
  /**
   * If this is false or missing, the row of the count turns invisible but keeps its space.
   */
  showQueueCount?: boolean;
};

/** The card of a hub's queue, with the button for joining or leaving the queue. */
export function HubPlayPanel({hubId, button, statusLabel, showQueueCount}: Props) {
  const {formatMessage} = useIntl();
  // Both requests are made for their effect on the store; their return values aren't needed,
  // because the values below are selected.
  useGetHub({hubId});
  useGetQueuesByEntity(getHubQueuesArgs(hubId));
  const queue = useActiveQueue(hubId);
  const gameId = useAppSelector(state => selectHubGame(state, {hubId}));
  const title = useAppSelector(state => selectGameShortLabel(state, {gameId}));
  const backgroundUrl = useAppSelector(state => selectGameLandingPageBackground(state, {gameId}));
  // The empty object allows for a missing queue or configuration. The status line then skips
  // missing parts, so a name without a region appears without the separator.
  const {name, region} = queue?.matchConfiguration?.overview ?? {};
  const count = formatMessage(sharedMessages.XQueueing, {number: queue?.noOfPlayers ?? ''});
  // The count's row is made transparent and filled with a space rather than removed, so the card
  // doesn't change its height when a status comes or goes. `aria-hidden` keeps the invisible row
  // from screen readers.
  return (
    <Card>
      <View style={[StyleSheet.absoluteFill, {overflow: 'hidden'}]}>
        {backgroundUrl ? (
          <ZelvanFastImage
            source={{uri: backgroundUrl}}
            contentFit="cover"
            style={styles.background}
          />
        ) : null}
      </View>
      <ImageGradient />
      <Content>
        <Row aria-hidden={!showQueueCount} style={{opacity: showQueueCount ? 1 : 0}}>
          <Tag
            variant="base"
            startSlot={
              <Icon
                source={appIcons.icon_queue_number}
                size={sizing(4)}
                color={white.mediumEmphasis(themeProps)}
              />
            }
            middleSlot={<Text size="small">{showQueueCount ? count : ' '}</Text>}
          />
        </Row>
        <Heading size={4}>{title}</Heading>
        <Row>
          {statusLabel ? <Icon source={appIcons.icon_info} size={sizing(4)} /> : null}
          <Status>{statusLabel || [name, region].filter(Boolean).join(' · ')}</Status>
        </Row>
        {button}
      </Content>
    </Card>
  );
}

/**
 * The image box is twice as wide as the card and starts at its leading edge, so the card shows
 * only the first half: 300 of 600 points, for example. `start` rather than `left` mirrors this in
 * right-to-left layouts.
 */
const styles = StyleSheet.create({
  background: {position: 'absolute', top: 0, bottom: 0, start: 0, width: '200%'},
});
