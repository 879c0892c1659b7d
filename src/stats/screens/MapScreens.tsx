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
import {Cards, StatGrid, SummaryStatItem} from './StatCards';

export function SeeAllStatsByMap({route}: ScreenProps<'SeeAllStatsByMap'>) {
  const {id, gameId, defaultMode} = route.params;
  const {title, mode, menuItems, maps} = useMapStats(id, gameId, defaultMode);
  const paddingBottom = useBottomPadding();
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

const PICTURE = {width: '100%', aspectRatio: 2.36, borderRadius: sizing(1)} as const;

export function DetailedStatsByMap({route}: ScreenProps<'DetailedStatsByMap'>) {
  const {gameId, mapId, mapSegment, defaultMode} = route.params;
  const media = useMapMedia(gameId, mapId);
  const overview = useAppSelector(state => selectMatchPrefsOverviewLabels(state, {gameId})?.items);
  const all = useAppSelector(state => selectMatchPrefsLabels(state, {gameId})?.items);
  const others = overview && all?.filter(statId => !overview.includes(statId));
  const paddingBottom = useBottomPadding();
  return (
    <ScrollView contentContainerStyle={{paddingBottom}}>
      <SectionHeading>{defaultMode}</SectionHeading>
      <Cards>
        <ZelvanFastImage
          style={PICTURE}
          source={media ? {uri: media.image_url_regular} : placeholderImages.hub_placeholder}
        />
        {overview?.map(statId => (
          <SummaryStatItem
            key={statId}
            gameId={gameId}
            statId={statId}
            value={getOwn(mapSegment, statId)}
          />
        ))}
        {others && <StatGrid gameId={gameId} statIds={others} values={mapSegment} />}
      </Cards>
    </ScrollView>
  );
}
