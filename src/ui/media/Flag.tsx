import {Image} from 'react-native';
import type {AssetImage} from './assetImage';
import {countryFlags} from './countryFlags';

type Props = {country?: string | null; height?: number; width?: number};

const flagByCode: Partial<Record<string, AssetImage>> = countryFlags;

/** Shows the flag for a two-letter country code in upper or lower case. */
export function Flag({country, height = 16, width = 24}: Props) {
  const code = (country ?? 'FALLBACK').toUpperCase();
  return <Image source={flagByCode[code] ?? countryFlags.FALLBACK} style={{width, height}} />;
}
