/*
 * Renders the prize column's content for one ranking: points with an icon, or a custom prize as an
 * image or a name, which becomes a link if its URL qualifies. The cell has a fixed width and stays
 * in place even without a prize, so the columns don't shift.
 */
import {TouchableOpacity} from 'react-native';
import {PrizeType, type RankingPrize} from '#/hubs/data/leaderboards/types';
import {deeplinkOrOpenUrl} from '#/navigation/links/deeplinkOrOpenUrl';
import {appIcons} from '#/ui/media/appIcons';
import {Icon} from '#/ui/media/Icon';
import {ZelvanFastImage} from '#/ui/media/ZelvanFastImage';
import {getSafeLinkLabel} from '#/ui/richtext/getSafeLinkLabel';
import {PRESS_IN_HIGHLIGHT_DELAY} from '#/ui/surfaces/CardActionArea';
import Text from '#/ui/text/Text';
import styled, {themeProps} from '#/ui/theme/styled';
import {primary, sizing, space} from '#/ui/theme/tokens';

/**
 * Links with another scheme, such as `mailto:`, are shown as plain content. Without the `g` flag,
 * `test` keeps no state between calls, so the shared constant can be reused.
 */
const WEB_URL = /^https?:\/\//i;
const CELL_WIDTH = sizing(25);

const Cell = styled.View`
  flex-direction: row;
  align-items: center;
  justify-content: center;
  gap: ${space.xs};
  width: ${CELL_WIDTH}px;
`;
const Name = styled(Text).attrs({numberOfLines: 2})`
  text-align: center;
`;

function Prize({zelvan_points: points, type, name, url, image_url: uri}: RankingPrize) {
  // Points win over the other fields. A value of 0 counts as no points and falls through to the
  // type check.
  if (points) {
    return (
      <>
        <Icon
          source={appIcons.icon_zelvanpoint}
          size={sizing(4)}
          color={primary.enabled(themeProps)}
        />
        <Text>{points}</Text>
      </>
    );
  }
  // Without points, only custom prizes have something to show.
  if (type !== PrizeType.Custom) return null;
  // Don't make the prize's name a link if it looks like the URL of another website, because the
  // link would be misleading.
  const isSafeLink = uri ? getSafeLinkLabel(url) : getSafeLinkLabel(url, name) === name;
  // For a name, the label check must return that name unchanged. An image has no visible text to
  // compare, so any non-empty label is enough.
  const isLink = url && WEB_URL.test(url) && isSafeLink;
  // The negative margins let the image be taller than the space it takes up, so it doesn't stretch
  // the row as much.
  const content = uri ? (
    <ZelvanFastImage
      source={{uri}}
      accessibilityLabel={name}
      contentFit="contain"
      style={{width: CELL_WIDTH, height: sizing(8), marginVertical: -sizing(2)}}
    />
  ) : (
    <Name style={isLink ? {color: primary.enabled(themeProps)} : undefined}>{name}</Name>
  );
  if (!isLink) return content;
  return (
    <TouchableOpacity
      accessibilityRole="link"
      delayPressIn={PRESS_IN_HIGHLIGHT_DELAY}
      style={{flexShrink: 1}}
      onPress={() => deeplinkOrOpenUrl(url)}
    >
      {content}
    </TouchableOpacity>
  );
}

/** Shows only the first prize of a ranking. */
export const PrizeCell = ({prizes}: {prizes?: RankingPrize[] | null}) => (
  <Cell>{prizes?.[0] && <Prize {...prizes[0]} />}</Cell>
);
