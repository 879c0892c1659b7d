import {useState} from 'react';
import {getOwn} from '#/core/records';
import {spaceWithoutUnits} from '#/ui/theme/tokens';
import {isRemoteUrl} from './isRemoteUrl';
import {ReloadWhenOnline} from './ReloadWhenOnline';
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
  const [brokenUri, setBrokenUri] = useState<Props['uri']>();
  const imageUri = uri && uri !== brokenUri && isRemoteUrl(uri) ? uri : undefined;
  const fallbackImage = getOwn(leagueImages, league ?? 'unranked') ?? leagueImages.unranked;
  return (
    <>
      <ZelvanFastImage
        testID={imageUri?.includes('.svg') ? 'leagueImageSvg' : 'leagueImage'}
        source={imageUri ? {uri: imageUri} : fallbackImage}
        contentFit="contain"
        onError={() => setBrokenUri(uri)}
        style={{width: size, height: size}}
      />
      {brokenUri && <ReloadWhenOnline reload={() => setBrokenUri(undefined)} />}
    </>
  );
}
