/*
 * Draws a map's picture in a rounded square, and can take the colour out of it. Coloured pictures
 * go through the image component, while grey ones are drawn as SVG with their saturation set to 0.
 */
import {useId} from 'react';
import Svg, {Defs, FeColorMatrix, Filter, Image} from 'react-native-svg';
import {isRemoteAddress} from '#/ui/media/remoteAddress';
import {ZelvanFastImage} from '#/ui/media/ZelvanFastImage';
import styled from '#/ui/theme/styled';
import {space, theme} from '#/ui/theme/tokens';
import {PICTURE_SIZE} from './MatchRow';

const size = {width: PICTURE_SIZE, height: PICTURE_SIZE};

const Frame = styled.View`
  overflow: hidden;
  border-radius: ${space.xs};
  background-color: ${theme.alt1};
`;

/** iOS has no grey filter for views; the one of drawings works everywhere. */
function Grey({uri}: {uri: string}) {
  // Each picture needs its own filter id. Characters other than letters, digits and underscores
  // are stripped, because the id is used inside url(#id).
  const id = `grey${useId().replace(/\W/g, '')}`;
  return (
    <Svg {...size}>
      <Defs>
        <Filter id={id}>
          <FeColorMatrix type="saturate" values="0" />
        </Filter>
      </Defs>
      <Image href={uri} {...size} preserveAspectRatio="xMidYMid slice" filter={`url(#${id})`} />
    </Svg>
  );
}

export function MapPicture({uri, isGrey = false}: {uri?: string; isGrey?: boolean}) {
  // A missing or local address gives a plain square of the same size, so the texts beside it stay
  // aligned.
  if (!uri || !isRemoteAddress(uri)) return <Frame style={size} />;
  return (
    <Frame style={size}>
      {isGrey ? <Grey uri={uri} /> : <ZelvanFastImage source={{uri}} style={size} />}
    </Frame>
  );
}
