import {type AssetImage, createLazyImages} from './assetImage';

const asia: AssetImage = require('#/assets/images/countries/asia.png');
const northAmerica: AssetImage = require('#/assets/images/countries/north_america.png');
const world: AssetImage = require('#/assets/images/countries/world.png');

/** Small maps of continents and other game regions, by region code. */
export const regionFlags = createLazyImages({
  AF: () => require('#/assets/images/countries/africa.png'),
  AS: () => asia,
  EU: () => require('#/assets/images/countries/europe.png'),
  GL: () => world,
  NA: () => northAmerica,
  OC: () => require('#/assets/images/countries/oceania.png'),
  RU: () => require('#/assets/images/countries/cis.png'),
  SA: () => require('#/assets/images/countries/south_america.png'),
  SE: () => asia,
  SEA: () => asia,
  US: () => northAmerica,
  /** Used if the region is missing, because `regionFlags[undefined]` reads the key "undefined". */
  undefined: () => world,
});
