// Draws small maps of the game regions. The borders come from Natural Earth and are in the public
// domain.
import {readFileSync} from 'node:fs';
import {geoCentroid, geoEqualEarth, geoPath} from 'd3-geo';
import {feature} from 'topojson-client';

const atlas = JSON.parse(
  readFileSync(new URL('./node_modules/world-atlas/countries-110m.json', import.meta.url), 'utf8'),
);
const {features: countries} = feature(atlas, atlas.objects.countries);

const CIS = [
  'Russia',
  'Belarus',
  'Kazakhstan',
  'Kyrgyzstan',
  'Tajikistan',
  'Uzbekistan',
  'Turkmenistan',
  'Armenia',
  'Azerbaijan',
  'Moldova',
];
const getName = country => country.properties.name;

/** The countries of Africa that are as far east and north as Arabia. */
const NORTHEAST_AFRICA = ['Egypt', 'Eritrea', 'Ethiopia', 'Djibouti', 'Sudan'];

function getContinent(country) {
  const name = getName(country);
  const [x, y] = geoCentroid(country);
  if (CIS.includes(name)) return 'cis';
  if (x < -30) {
    const isNorthern = y > 12.5 || ['Panama', 'Costa Rica'].includes(name);
    return isNorthern ? 'north_america' : 'south_america';
  }
  if (y < -60) return 'antarctica';
  if (x > 110 && y < 0 && name !== 'Indonesia') return 'oceania';
  const isArabian = x > 34 && y > 12 && !NORTHEAST_AFRICA.includes(name);
  const isNearEastern = isArabian || ['Cyprus', 'Israel'].includes(name);
  if (x < 52 && y < 36 && !isNearEastern) return 'africa';
  return x < 33 && y > 35 && name !== 'Cyprus' ? 'europe' : 'asia';
}

/** The center of each map (longitude, latitude) and its zoom factor. */
const VIEWS = {
  world: [10, 8, 1.15],
  africa: [18, 1, 2.3],
  asia: [92, 28, 2.1],
  europe: [14, 53, 5],
  north_america: [-95, 44, 2],
  oceania: [148, -26, 3],
  cis: [82, 54, 2.3],
  south_america: [-60, -22, 2.4],
};

export const regions = Object.keys(VIEWS);

/** Draws the map of a region. The view box is 96 by 64. */
export function drawRegionMap(region) {
  const [x, y, zoom] = VIEWS[region];
  const path = geoPath(
    geoEqualEarth()
      .rotate([-x, 0])
      .center([0, y])
      .scale(17 * zoom)
      .translate([48, 32]),
  );
  const land = countries
    .filter(country => getContinent(country) !== 'antarctica')
    .map(country => {
      const isLit = region === 'world' || getContinent(country) === region;
      const color = isLit ? '#ffffff' : '#5d7597';
      return `<path d="${path(country) ?? ''}" fill="${color}" stroke="${color}" stroke-width="0.400"/>`;
    });
  return `<rect width="96" height="64" fill="#2b4468"/>${land.join('')}`;
}
