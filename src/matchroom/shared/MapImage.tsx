/*
 * Shows the image of a map in a square frame with rounded corners, in colour or in grey. The frame
 * and both kinds of image share one size, so switching to grey doesn't change the layout.
 */
import {useId} from 'react';
import Svg, {Defs, FeColorMatrix, Filter, Image} from 'react-native-svg';
import {isRemoteUrl} from '#/ui/media/isRemoteUrl';
import {ZelvanFastImage} from '#/ui/media/ZelvanFastImage';
import styled from '#/ui/theme/styled';
import {space, theme} from '#/ui/theme/tokens';
import {MATCH_IMAGE_SIZE} from './MatchRow';

const imageSize = {width: MATCH_IMAGE_SIZE, height: MATCH_IMAGE_SIZE};

const Frame = styled.View`
  overflow: hidden;
  border-radius: ${space.xs};
  background-color: ${theme.alt1};
`;

/** Uses SVG, because iOS has no grayscale filter for views. */
function GrayscaleImage({uri}: {uri: string}) {
  // The filter is referenced as url(#id), so characters such as the colons in React's generated
  // ids are removed: ":r1:" becomes "greyr1". The id differs for each image on the screen.
  const id = `grey${useId().replace(/\W/g, '')}`;
  return (
    <Svg {...imageSize}>
      <Defs>
        <Filter id={id}>
          <FeColorMatrix type="saturate" values="0" />
        </Filter>
      </Defs>
      <Image
        href={uri}
        {...imageSize}
        preserveAspectRatio="xMidYMid slice"
        filter={`url(#${id})`}
      />
    </Svg>
  );
}

export function MapImage({uri, isGrayscale = false}: {uri?: string; isGrayscale?: boolean}) {
  // Without a remote address, the empty frame keeps the place of the image.
  if (!uri || !isRemoteUrl(uri)) return <Frame style={imageSize} />;
  return (
    <Frame style={imageSize}>
      {isGrayscale ? (
        <GrayscaleImage uri={uri} />
      ) : (
        <ZelvanFastImage source={{uri}} style={imageSize} />
      )}
    </Frame>
  );
}
