// Finds the countries whose flags the app shows, and the file name of each flag.
import {readdirSync, readFileSync} from 'node:fs';

const folder = new URL('./node_modules/country-flag-icons/3x2/', import.meta.url);

/** Codes that aren't countries, and countries whose flags the app doesn't show. */
const EXCLUDED_CODES = new Set(
  'AC CP CQ DG EA EU IC TA XA XC XO BL BQ BV GF GP HM MF MQ PM SJ UM WF YT AQ AX CC CX EH FK GG GL GS IM IO JE MP MW NF NU PN RE SH SX TF TK'.split(
    ' ',
  ),
);

/** File names that differ from the country's English name. */
const FILE_NAMES = {
  AG: 'antigua-and-barbuda',
  BA: 'bosnia',
  CD: 'congo_democratic',
  CG: 'congo_republic',
  CI: 'cote_de_ivoire',
  CZ: 'czech_republic',
  FM: 'micronesia_federated',
  GW: 'guinea-bissau',
  HK: 'hong_kong',
  KN: 'saint_kitts_nevis',
  LC: 'saint_lucia',
  MK: 'macedonia',
  MM: 'myanmar',
  MO: 'macau',
  PF: 'tahiti',
  PS: 'palestine',
  SZ: 'swaziland',
  TL: 'timor_leste',
  TR: 'turkey',
  VA: 'vatican',
  VC: 'saint_vincent_and_the_grenadines',
  VG: 'british_virgin_islands',
  VI: 'virgin_islands_usa',
};

const countryNames = new Intl.DisplayNames('en', {type: 'region'});
const getFileName = code =>
  FILE_NAMES[code] ??
  countryNames
    .of(code)
    .normalize('NFD')
    .replace(/[\u0300-\u036f.]/g, '')
    .replaceAll('&', 'and')
    .replace(/[^A-Za-z]+/g, '_')
    .toLowerCase();

const TAHITI = `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 12 8">
  <rect width="12" height="8" fill="#cc1021"/><rect y="2" width="12" height="4" fill="#fff"/></svg>`;

/** The file name and the SVG of each flag, by country code. */
export const flags = Object.fromEntries(
  readdirSync(folder)
    .map(file => file.replace('.svg', ''))
    .filter(code => /^[A-Z]{2}$/.test(code) && !EXCLUDED_CODES.has(code))
    .map(code => [
      code,
      {
        file: `${getFileName(code)}.png`,
        svg: code === 'PF' ? TAHITI : readFileSync(new URL(`${code}.svg`, folder), 'utf8'),
      },
    ]),
);
