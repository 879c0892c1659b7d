/*
 * Reads a player's stats by map from the store and renders them as rows that open the details of a
 * map. The game's configuration decides which segment and which label key apply, so both hooks
 * start from the same overview selector. `useMapStats` also owns the selected game mode, and its
 * menu items change that state. `MapStatsItem` combines the media of one map with the stats its
 * caller passes in.
 */
import {useNavigation} from '@react-navigation/native';
import {useState} from 'react';
import {useIntl} from 'react-intl';
import {View} from 'react-native';
import {getOwn} from '#/core/records';
import {useAppSelector} from '#/core/store/hooks';
import {getLocalizedText} from '#/l10n/getLocalizedText';
import {ROW_INSET} from '#/ui/async/screenPadding';
import {placeholderImages} from '#/ui/media/systemIcons';
import {ZelvanFastImage} from '#/ui/media/ZelvanFastImage';
import ListContent from '#/ui/surfaces/ListContent';
import {RowArrow} from '#/ui/surfaces/RowArrow';
import TextBlock, {Title} from '#/ui/text/TextBlock';
import {sizing} from '#/ui/theme/tokens';
import {isMediaLabelValue} from '../data/config/media';
import {
  selectMapPreferences,
  selectMatchPreferencesTitle,
  selectMatchPrefsOverviewLabels,
  selectWinRateKey,
} from '../data/config/selectors';
import {selectDefaultSegmentsByMode, selectGameModeForSegments} from '../data/userStats/selectors';

/** Returns a player's stats by map for one game mode, and the menu items for choosing the mode. */
export function useMapStats(userId: string, gameId: string, defaultMode?: string) {
  // `defaultMode` only sets the initial state. Later changes to the argument have no effect.
  const [selectedMode, setSelectedMode] = useState(defaultMode);
  const mapGrouping = useAppSelector(state => selectMatchPrefsOverviewLabels(state, {gameId}));
  const title = useAppSelector(state =>
    selectMatchPreferencesTitle(state, {gameId, key: mapGrouping?.key}),
  );
  // The service groups stats into segments. This segment contains the stats by map.
  const segmentArgs = {userId, gameId, segmentId: mapGrouping?.default_segment};
  const modes = useAppSelector(state => selectGameModeForSegments(state, segmentArgs));
  // Selects the first mode as soon as the modes are available. Setting state during render makes
  // React render again at once, so both conditions are needed to prevent an endless loop: with an
  // empty list, `modes[0]` would leave the mode undefined.
  if (selectedMode === undefined && modes.length) setSelectedMode(modes[0]);
  const maps = useAppSelector(state =>
    selectDefaultSegmentsByMode(state, {...segmentArgs, mode: selectedMode}),
  );
  // The set drops repeated modes but keeps their order, so `5v5, 5v5, 1v1` gives two menu items.
  const menuItems = [...new Set(modes)].map(label => ({
    label,
    selected: label === selectedMode,
    onPress: () => setSelectedMode(label),
  }));
  // `maps` stays undefined while there is no segment data for the mode, so callers can tell this
  // from an empty list.
  return {title, mode: selectedMode, menuItems, maps: maps && Object.entries(maps)};
}

/** Returns a map's label and images, or undefined if the map has no images. */
export function useMapMedia(gameId: string, mapId: string) {
  const value = useAppSelector(state =>
    selectMapPreferences(state, {
      gameId,
      mapId,
      key: selectMatchPrefsOverviewLabels(state, {gameId})?.key,
    }),
  );
  // The type guard lets callers read the label and image fields without further checks.
  return isMediaLabelValue(value) ? value : undefined;
}

const THUMBNAIL_STYLE = {width: sizing(18), height: sizing(12), borderRadius: sizing(1)};

type Props = {
  id: string;
  gameId: string;
  mode: string;
  mapId: string;
  /** The player's stats on this map, by stat id. */
  mapSegment: Record<string, string>;
};

/**
 * `mode` is taken out of the props because the detail route expects it as `defaultMode`. The other
 * props are passed on unchanged, including `mapSegment`, so that screen needs no lookup of its
 * own.
 */
export function MapStatsItem({mode, ...mapProps}: Props) {
  const {gameId, mapId, mapSegment} = mapProps;
  const {locale} = useIntl();
  const navigation = useNavigation();
  const media = useMapMedia(gameId, mapId);
  // The configuration names the stat that holds the win rate. A value of `48` is shown as "48% Win
  // Rate", and `0` is shown too, since only null and undefined hide the subtitle.
  const winRate = useAppSelector(state => getOwn(mapSegment, selectWinRateKey(state, {gameId})));
  const label = getLocalizedText(media?.label, locale, mapId);
  return (
    <View style={{paddingHorizontal: ROW_INSET}}>
      <ListContent
        onPress={() =>
          navigation.navigate('DetailedStatsByMap', {...mapProps, defaultMode: mode, label})
        }
        leftSlot={
          <ZelvanFastImage
            style={THUMBNAIL_STYLE}
            source={media ? {uri: media.image_url_small} : placeholderImages.hub_placeholder}
          />
        }
        middleSlot={
          <TextBlock
            title={<Title numberOfLines={1}>{label}</Title>}
            subtitle={winRate == null ? undefined : `${winRate}% Win Rate`}
          />
        }
        rightSlot={<RowArrow />}
      />
    </View>
  );
}
