/*
 * Renders the two screens behind the map rows of a player's stats: the full list of maps for one
 * game mode, and the details of a single map. The list reads its maps from the store through
 * `useMapStats`, and each row opens the detail screen. The detail screen gets the map's stats from
 * the route params and uses the store only for the image and for the ids of the stats to show.
 */
import {ScrollView} from 'react-native';
import {getOwn} from '#/core/records';
import {useAppSelector} from '#/core/store/hooks';
import type {ScreenProps} from '#/navigation/routes/params';
import {SectionHeading} from '#/ui/async/SectionHeading';
import {SCREEN_PADDING, useBottomPadding} from '#/ui/async/screenPadding';
import {placeholderImages} from '#/ui/media/systemIcons';
import {ZelvanFastImage} from '#/ui/media/ZelvanFastImage';
import SecondaryNav from '#/ui/tabs/SecondaryNav';
import {sizing} from '#/ui/theme/tokens';
import {selectMatchPrefsLabels, selectMatchPrefsOverviewLabels} from '../data/config/selectors';
import {MapStatsItem, useMapMedia, useMapStats} from './maps';
import {CardList, StatGrid, SummaryStatItem} from './StatCards';

export function SeeAllStatsByMap({route}: ScreenProps<'SeeAllStatsByMap'>) {
  const {id, gameId, defaultMode} = route.params;
  // The list starts in the mode passed by the previous screen, and the menu can change it from
  // there.
  const {title, mode, menuItems, maps} = useMapStats(id, gameId, defaultMode);
  const paddingBottom = useBottomPadding();
  // Renders nothing until both the mode and its maps are known.
  if (!maps || !mode) return null;
  return (
    <ScrollView contentContainerStyle={{paddingBottom}}>
      <SectionHeading>{title}</SectionHeading>
      {menuItems.length > 1 && (
        <SecondaryNav
          items={menuItems}
          contentContainerStyle={{paddingHorizontal: SCREEN_PADDING}}
        />
      )}
      {maps.map(([mapId, mapSegment]) => (
        <MapStatsItem
          key={mapId}
          id={id}
          gameId={gameId}
          mode={mode}
          mapId={mapId}
          mapSegment={mapSegment}
        />
      ))}
    </ScrollView>
  );
}

/**
 * The height follows from the width: an image 236 wide is 100 high.
 */
const MAP_IMAGE_STYLE = {width: '100%', aspectRatio: 2.36, borderRadius: sizing(1)} as const;

export function DetailedStatsByMap({route}: ScreenProps<'DetailedStatsByMap'>) {
  const {gameId, mapId, mapSegment, defaultMode} = route.params;
  const media = useMapMedia(gameId, mapId);
  const overviewStatIds = useAppSelector(
    state => selectMatchPrefsOverviewLabels(state, {gameId})?.items,
  );
  const allStatIds = useAppSelector(state => selectMatchPrefsLabels(state, {gameId})?.items);
  // Removes the stats that already have a full-width card above the grid. With overview ids `a, b`
  // and all ids `a, b, c`, the grid shows only `c`. If either list is missing, the result is
  // undefined and there is no grid.
  const otherStatIds =
    overviewStatIds && allStatIds?.filter(statId => !overviewStatIds.includes(statId));
  const paddingBottom = useBottomPadding();
  return (
    <ScrollView contentContainerStyle={{paddingBottom}}>
      <SectionHeading>{defaultMode}</SectionHeading>
      <CardList>
        <ZelvanFastImage
          style={MAP_IMAGE_STYLE}
          source={media ? {uri: media.image_url_regular} : placeholderImages.hub_placeholder}
        />
        {overviewStatIds?.map(statId => (
          <SummaryStatItem
            key={statId}
            gameId={gameId}
            statId={statId}
            value={getOwn(mapSegment, statId)}
          />
        ))}
        {otherStatIds && <StatGrid gameId={gameId} statIds={otherStatIds} values={mapSegment} />}
      </CardList>
    </ScrollView>
  );
}
