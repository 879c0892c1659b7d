import {getOwn} from '#/core/records';
import {spaceWithoutUnits} from '#/ui/theme/tokens';
import {leagueImages} from './rankImages';
import {ZelvanFastImage} from './ZelvanFastImage';

type Props = {
  /** Name of the league, for example "gold". */
  league?: string | null;
  size?: number;
  /** URL of the league's own image, which can be a bitmap or an SVG. */
  uri?: string | null;
};

/** The badge of a league. Unknown leagues get the badge of unranked players. */
export function League({league, size = spaceWithoutUnits.l, uri}: Props) {
  const imageProps = {contentFit: 'contain', style: {width: size, height: size}} as const;
  const defaultBadge = (
    <ZelvanFastImage
      {...imageProps}
      testID="leagueImage"
      source={getOwn(leagueImages, league ?? 'unranked') ?? leagueImages.unranked}
    />
  );
  if (!uri) return defaultBadge;
  return (
    <ZelvanFastImage
      {...imageProps}
      testID={uri.includes('.svg') ? 'leagueImageSvg' : 'leagueImage'}
      source={{uri}}
      fallback={defaultBadge}
    />
  );
}
