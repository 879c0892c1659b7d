import {useState} from 'react';
import {getOwn} from '#/core/records';
import {spaceWithoutUnits} from '#/ui/theme/tokens';
import {isRemoteUrl} from './isRemoteUrl';
import {leagueImages} from './rankImages';
import {ZelvanFastImage} from './ZelvanFastImage';

type Props = {
  /** The name of a division. */
  league?: string | null;
  size?: number;
  /** The league's own picture, a bitmap or a vector drawing. */
  uri?: string | null;
};

/** The crest of a league; that of the unranked where it isn't known. */
export function League({league, size = spaceWithoutUnits.l, uri}: Props) {
  const [brokenUri, setBrokenUri] = useState<Props['uri']>();
  const imageUri = uri && uri !== brokenUri && isRemoteUrl(uri) ? uri : undefined;
  const fallbackImage = getOwn(leagueImages, league ?? 'unranked') ?? leagueImages.unranked;
  return (
    <ZelvanFastImage
      testID={imageUri?.includes('.svg') ? 'leagueImageSvg' : 'leagueImage'}
      source={imageUri ? {uri: imageUri} : fallbackImage}
      contentFit="contain"
      onError={() => setBrokenUri(uri)}
      style={{width: size, height: size}}
    />
  );
}
