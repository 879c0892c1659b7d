import {useState} from 'react';
import {getOwn} from '#/core/records';
import {spaceWithoutUnits} from '#/ui/theme/tokens';
import {leagueImages} from './rankImages';
import {isRemoteAddress} from './remoteAddress';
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
  const own = uri && uri !== brokenUri && isRemoteAddress(uri) ? uri : undefined;
  const builtIn = getOwn(leagueImages, league ?? 'unranked') ?? leagueImages.unranked;
  return (
    <ZelvanFastImage
      testID={own?.includes('.svg') ? 'leagueImageSvg' : 'leagueImage'}
      source={own ? {uri: own} : builtIn}
      contentFit="contain"
      onError={() => setBrokenUri(uri)}
      style={{width: size, height: size}}
    />
  );
}
