// All pictures that were drawn for this app. Each function returns the content of an SVG, and the
// comment above it contains the size of the view box.

const ORANGE = '#ff5500';
const AMBER = '#ff9a5c';
const BODY = '#161616';
const PANEL = '#262626';
const EDGE = '#484848';

/** Draws the app's logo symbol, two blades that meet. The view box is 64 by 64. */
export const drawMark = ({upper = ORANGE, lower = '#fff'} = {}) => `
  <path d="M8 12H56L37 31H23L31 23H16Z" fill="${upper}"/>
  <path d="M56 52H8L27 33H41L33 41H48Z" fill="${lower}"/>`;

/**
 * Draws the logo symbol in the middle of a square. `share` is the symbol's part of the square's
 * width. The view box is 64 by 64.
 */
export const drawMarkOnSquare = (share, {background, ...colors} = {}) => `
  ${background ? `<rect width="64" height="64" fill="${background}"/>` : ''}
  <g transform="translate(32 32) scale(${(share * 64) / 48}) translate(-32 -32)">${drawMark(colors)}</g>`;

/** Draws the logo symbol with the app's name. The view box is 276 by 64. */
export const drawLogo = colors => `${drawMark(colors)}
  <clipPath id="band"><path d="M0 18H300V46H0Z"/></clipPath>
  <g fill="none" stroke="#fff" stroke-width="6.500" stroke-miterlimit="9" clip-path="url(#band)">
    <path d="M76 21.250H97L78 42.750H101M134 21.250H114.250V42.750H134M114 32H131"/>
    <path d="M149.250 10V42.750H168M172 10L186 46L200 10M204 54L218 18L232 54M243.250 54V20L264.750 44V10"/>
  </g>`;

const drawStroke = (color, path) =>
  `<path fill="none" stroke="${color}" stroke-width="24" stroke-linecap="round" stroke-linejoin="round" d="${path}"/>`;

/**
 * Icons that are missing in the icon set. They use the same view box (256 by 256) and line width as
 * the icon set.
 */
export const icons = {
  bracket: color =>
    drawStroke(color, 'M32 56H104V120H32M32 136H104V200H32M104 88H152V168H104M152 128H224'),
  versus: color =>
    drawStroke(
      color,
      'M40 40L216 216M144 208L208 144M216 40L154 102M102 154L40 216M48 144L112 208',
    ),
  premium:
    color => `<path fill="${color}" fill-rule="evenodd" d="M128 16L220 64V144C220 192 176 224 128 244
    C80 224 36 192 36 144V64ZM128 72L110 112L68 116L100 144L90 186L128 164L166 186L156 144L188 116L146 112Z"/>`,
  point:
    color => `<path fill="${color}" fill-rule="evenodd" d="M128 16L225 72V184L128 240L31 184V72Z
    M72 80H184L142 122H110L128 104H92ZM184 176H72L114 134H146L128 152H164Z"/>`,
};

/** Draws a ring with room for a countdown. The bright arc makes the ring's rotation visible. */
export const drawQueueRing = () =>
  `<g fill="none" stroke="#fff" stroke-width="4" stroke-linecap="round">
    <circle cx="77" cy="77" r="74" opacity="0.2"/><path d="M77 3A74 74 0 0 1 151 77"/></g>`;

const getHexagonPath = (x, y, r) =>
  `M${[0, 1, 2, 3, 4, 5]
    .map(
      i =>
        `${(x + r * Math.sin((i * Math.PI) / 3)).toFixed(1)} ${(y - r * Math.cos((i * Math.PI) / 3)).toFixed(1)}`,
    )
    .join('L')}Z`;

/**
 * Returns a random number generator with a seed. Every run must produce the same numbers, so that
 * unchanged drawings result in unchanged files.
 */
function createRandom(seed) {
  let state = seed;
  return () => {
    state = (state * 48271) % 2147483647;
    return state / 2147483647;
  };
}

/**
 * Draws a wall of hexagons. `getLight` returns the brightness at a position; the brightness and
 * both coordinates are between 0 and 1.
 */
function drawHexWall(width, height, r, seed, getLight) {
  const random = createRandom(seed);
  const cells = [];
  for (let row = 0; row * r * 1.5 < height + r; row++) {
    for (let column = 0; column * r * 1.732 < width + 2 * r; column++) {
      const x = (column + (row % 2) / 2) * r * 1.732;
      const y = row * r * 1.5;
      const brightness = getLight(x / width, y / height) * random();
      const color = brightness > 0.62 ? ORANGE : '#fff';
      const opacity = brightness > 0.62 ? (brightness - 0.5) * 0.9 : 0.015 + brightness * 0.07;
      cells.push(`<path d="${getHexagonPath(x, y, r * 0.94)}" fill="${color}" fill-opacity="${opacity.toFixed(3)}"
        stroke="#fff" stroke-opacity="${(0.03 + brightness * 0.09).toFixed(3)}"/>`);
    }
  }
  return cells.join('');
}

const createGlow = (id, color, opacity) => `<radialGradient id="${id}">
  <stop offset="0" stop-color="${color}" stop-opacity="${opacity}"/>
  <stop offset="0.5" stop-color="${color}" stop-opacity="${opacity * 0.3}"/>
  <stop offset="1" stop-color="${color}" stop-opacity="0"/></radialGradient>`;

const createFade = (id, from, to) => `<linearGradient id="${id}" x2="0" y2="1">
  <stop offset="${from}" stop-color="${BODY}" stop-opacity="0"/><stop offset="${to}" stop-color="${BODY}"/></linearGradient>`;

/** Draws the background of the landing and invite screens. The view box is 390 by 700. */
export const drawHexWallBackground = () => `
  <rect width="390" height="700" fill="${BODY}"/>${createGlow('g', ORANGE, 0.34)}${createFade('f', 0.45, 0.98)}
  <ellipse cx="330" cy="90" rx="330" ry="300" fill="url(#g)"/>
  ${drawHexWall(390, 700, 34, 11, (x, y) => Math.max(0, 1.15 - Math.hypot(x - 0.8, (y - 0.15) * 1.6)))}
  <rect width="390" height="700" fill="url(#f)"/>`;

/**
 * Draws the login screen's background: the logo symbol, so large that only its edges are visible.
 * The view box is 390 by 760.
 */
export const drawLoginBackground = () => `
  <rect width="390" height="760" fill="${BODY}"/>${createGlow('a', ORANGE, 0.42)}${createGlow('b', '#7686ff', 0.16)}${createFade('f', 0.2, 0.65)}
  <linearGradient id="s" x1="1" x2="0.2" y2="1"><stop offset="0" stop-color="${ORANGE}" stop-opacity="0.75"/>
    <stop offset="1" stop-color="${ORANGE}" stop-opacity="0.06"/></linearGradient>
  <linearGradient id="w" x1="0" x2="1" y1="0.2" y2="0.9"><stop offset="0" stop-color="#fff" stop-opacity="0.13"/>
    <stop offset="1" stop-color="#fff" stop-opacity="0.015"/></linearGradient>
  <ellipse cx="360" cy="90" rx="400" ry="340" fill="url(#a)"/><ellipse cx="20" cy="430" rx="320" ry="320" fill="url(#b)"/>
  <g transform="translate(-244 -238) scale(14.200)">${drawMark({upper: 'url(#s)', lower: 'url(#w)'})}
    <g fill="none" stroke-width="0.080">
      <path d="M58 8L34 32M61 8L30 39M64 10L37 37" stroke="${AMBER}" stroke-opacity="0.35"/>
      <path d="M8 56L36 28M4 56L33 27" stroke="#fff" stroke-opacity="0.12"/></g></g>
  <rect width="390" height="760" fill="url(#f)"/>`;

const drawBar = (x, height, color, opacity = 1) =>
  `<rect x="${x}" y="${230 - height}" width="26" height="${height}" rx="4" fill="${color}" fill-opacity="${opacity}"/>`;
const drawPerson = (
  x,
  y,
  size,
  color,
) => `<g transform="translate(${x} ${y}) scale(${size / 40})" fill="${color}">
  <circle cy="-7" r="6.500"/><path d="M-12 13C-12 4 -7 1.500 0 1.500S12 4 12 13Z"/></g>`;
const drawSeat = (x, y, r, color, content = '#fff') => `
  <path d="${getHexagonPath(x, y, r)}" fill="${PANEL}" stroke="${color}" stroke-width="2.500" stroke-linejoin="round"/>
  ${drawPerson(x, y, r * 1.15, content)}`;
const drawHalo = (x = 195, y = 150, r = 190) =>
  `${createGlow('h', ORANGE, 0.3)}<circle cx="${x}" cy="${y}" r="${r}" fill="url(#h)"/>`;

/** Transparent pictures for the four landing screens. The view box is 390 by 300. */
export const landings = [
  // A tournament bracket with a cup in the middle.
  () => `${drawHalo()}
    <g fill="none" stroke="${EDGE}" stroke-width="3" stroke-linejoin="round">
      <path d="M62 62H106V122H62M62 178H106V238H62M106 92H138V208H106M328 62H284V122H328M328 178H284V238H328M284 92H252V208H284"/></g>
    <path d="M62 62H106V92H138V150H160M328 238H284V208H252V150H230" fill="none" stroke="${ORANGE}" stroke-width="3.500" stroke-linejoin="round"/>
    ${[62, 122, 178, 238]
      .map(y =>
        [42, 348]
          .map(
            x => `<rect x="${x - 20}" y="${y - 10}" width="40" height="20" rx="4"
      fill="${(x === 42 && y === 62) || (x === 348 && y === 238) ? ORANGE : EDGE}"/>`,
          )
          .join(''),
      )
      .join('')}
    <path d="M163 108H227V140C227 165 214 176 195 178C176 176 163 165 163 140ZM191 178H199V196H191ZM172 196H218V208H172Z" fill="#fff"/>
    <path d="M163 118H146C146 142 152 150 166 152M227 118H244C244 142 238 150 224 152" fill="none" stroke="#fff" stroke-width="7"/>
    <g transform="translate(175 120) scale(0.620)">${drawMark({lower: PANEL})}</g>`,
  // Six players in a circle around the logo symbol.
  () => `${drawHalo()}
    <path d="M195 150L195 62M195 150L271 106M195 150L271 194M195 150L195 238M195 150L119 194M195 150L119 106" stroke="${EDGE}" stroke-width="3"/>
    ${[
      [195, 62],
      [271, 106],
      [271, 194],
      [195, 238],
      [119, 194],
      [119, 106],
    ]
      .map(([x, y], i) => drawSeat(x, y, 33, i % 3 ? EDGE : AMBER, i % 3 ? '#b9b9b9' : '#fff'))
      .join('')}
    <path d="${getHexagonPath(195, 150, 44)}" fill="${ORANGE}"/>
    <g transform="translate(169 124) scale(0.810)">${drawMark({upper: '#fff'})}</g>
    ${drawSeat(345, 62, 20, PANEL, EDGE)}${drawSeat(45, 238, 20, PANEL, EDGE)}${drawSeat(345, 238, 14, PANEL, EDGE)}${drawSeat(45, 62, 14, PANEL, EDGE)}`,
  // A chart with rising bars and a rising line.
  () => `${drawHalo()}
    <path d="M50 90H340M50 137H340M50 184H340M50 231H340" stroke="${PANEL}" stroke-width="2"/>
    ${[52, 74, 62, 98, 88, 128, 156].map((h, i) => drawBar(62 + i * 40, h, i === 6 ? ORANGE : EDGE)).join('')}
    <path d="M75 150L115 126L155 138L195 100L235 110L275 74L315 46" fill="none" stroke="#fff" stroke-width="4" stroke-linejoin="round" stroke-linecap="round"/>
    ${[
      [75, 150],
      [115, 126],
      [155, 138],
      [195, 100],
      [235, 110],
      [275, 74],
    ]
      .map(
        ([x, y]) =>
          `<circle cx="${x}" cy="${y}" r="5" fill="${BODY}" stroke="#fff" stroke-width="3"/>`,
      )
      .join('')}
    <circle cx="315" cy="46" r="16" fill="${ORANGE}" fill-opacity="0.3"/><circle cx="315" cy="46" r="8" fill="${ORANGE}" stroke="#fff" stroke-width="3"/>`,
  // Two teams of three players, facing each other.
  () => `${drawHalo()}
    <circle cx="195" cy="150" r="112" fill="none" stroke="${PANEL}" stroke-width="2"/><circle cx="195" cy="150" r="74" fill="none" stroke="${EDGE}" stroke-width="2" stroke-dasharray="3 7"/>
    <path d="M195 38A112 112 0 0 1 307 150" fill="none" stroke="${ORANGE}" stroke-width="5" stroke-linecap="round"/>
    <path d="M195 262A112 112 0 0 1 83 150" fill="none" stroke="#fff" stroke-width="5" stroke-linecap="round"/>
    ${[
      [78, 88],
      [52, 150],
      [78, 212],
    ]
      .map(([x, y]) => drawSeat(x, y, 28, '#fff', '#fff'))
      .join('')}
    ${[
      [312, 88],
      [338, 150],
      [312, 212],
    ]
      .map(([x, y]) => drawSeat(x, y, 28, ORANGE, AMBER))
      .join('')}
    <g transform="translate(139 94) scale(1.750)">${drawMark()}</g>`,
];

/** Draws a bell for the notification permission screen. The view box is 300 by 300. */
export const drawBell = () => `${drawHalo(150, 150, 150)}
  <g fill="none" stroke="${EDGE}" stroke-width="3" stroke-linecap="round"><path d="M58 108A100 100 0 0 1 96 62M242 108A100 100 0 0 0 204 62"/>
    <path d="M36 98A124 124 0 0 1 82 42M264 98A124 124 0 0 0 218 42" stroke-opacity="0.6"/></g>
  <path d="M150 62C188 62 208 92 208 128C208 170 218 182 230 194V206H70V194C82 182 92 170 92 128C92 92 112 62 150 62Z" fill="#fff"/>
  <path d="M150 62C188 62 208 92 208 128C208 170 218 182 230 194V206H176C188 176 190 100 150 62Z" fill="#d4d4d4"/>
  <circle cx="150" cy="56" r="11" fill="#fff"/><path d="M126 214H174A24 24 0 0 1 126 214Z" fill="${AMBER}"/>
  <circle cx="206" cy="92" r="27" fill="${ORANGE}" stroke="${BODY}" stroke-width="6"/>
  <g transform="translate(191 77) scale(0.470)">${drawMark({upper: '#fff'})}</g>`;

/** Draws an empty chart for players without statistics. The view box is 300 by 200. */
export const drawNoStats = () => `
  <path d="M40 40V160H260" fill="none" stroke="${EDGE}" stroke-width="4" stroke-linecap="round" stroke-linejoin="round"/>
  ${[
    [64, 40],
    [104, 64],
    [144, 50],
    [184, 84],
    [224, 70],
  ]
    .map(
      ([x, h]) => `<rect x="${x}" y="${152 - h}" width="24" height="${h}" rx="4"
    fill="${PANEL}" stroke="${EDGE}" stroke-width="2" stroke-dasharray="5 5"/>`,
    )
    .join('')}
  <path d="M60 84L116 60L156 74L236 36" fill="none" stroke="${ORANGE}" stroke-width="4" stroke-linecap="round" stroke-dasharray="1 9"/>`;

const cup = `<path d="M18 10H46V26C46 37 40 42 32 43C24 42 18 37 18 26Z" fill="${AMBER}"/>
  <path d="M32 10H46V26C46 37 40 42 32 43Z" fill="${ORANGE}"/>
  <path d="M18 15H9C9 26 12 30 20 31M46 15H55C55 26 52 30 44 31" fill="none" stroke="${AMBER}" stroke-width="3.500"/>
  <path d="M30 43H34V50H30Z" fill="${AMBER}"/><path d="M22 50H42V56H22Z" fill="#fff"/>`;

/** Draws the cup in the shop's panel. The view box is 64 by 64. */
export const drawShopCup = () =>
  `${cup}<path d="M28 18H36L33 23H31L32 21H29.500ZM36 30H28L31 25H33L32 27H34.500Z" fill="#fff"/>`;

/** Draws the picture of the shop's introduction: a cup and points. The view box is 300 by 300. */
export const drawShopOnboarding = () => `<rect width="300" height="300" fill="#1f1f1f"/>
  ${drawHexWall(300, 300, 30, 5, (x, y) => Math.max(0, 1 - Math.hypot(x - 0.5, y - 0.45) * 1.5))}${drawHalo(150, 140, 170)}
  <path d="M52 226H248L270 252H30Z" fill="${PANEL}"/><path d="M30 252H270V300H30Z" fill="#303030"/>
  <g transform="translate(86 92) scale(2)">${cup}</g>
  ${[
    [70, 208],
    [232, 206],
    [212, 88],
    [82, 82],
  ]
    .map(
      ([x, y], i) =>
        `<g transform="translate(${x - 24 + (i > 1 ? 6 : 0)} ${y - 24}) scale(${i > 1 ? 0.14 : 0.19})">${icons.point(i > 1 ? AMBER : ORANGE)}</g>`,
    )
    .join('')}`;

/** Draws the avatar of players without a picture. The view box is 64 by 64. */
export const drawAvatar = () => `<rect width="64" height="64" fill="#303030"/>
  <circle cx="32" cy="25" r="10.500" fill="#8a8a8a"/><path d="M10 64C10 47 19 40 32 40S54 47 54 64Z" fill="#8a8a8a"/>`;

/**
 * Draws a placeholder for missing cover pictures: hexagons under a slanting light, optionally with
 * the logo symbol.
 */
export const drawCover = (
  width,
  height,
  seed,
  hasMark,
) => `<rect width="${width}" height="${height}" fill="#1f1f1f"/>
  ${createGlow('c', ORANGE, 0.36)}<ellipse cx="${width * 0.8}" cy="0" rx="${width * 0.7}" ry="${height * 1.2}" fill="url(#c)"/>
  ${drawHexWall(width, height, height / 7, seed, (x, y) => Math.max(0, 1.1 - Math.hypot(x - 0.8, (y - 0.2) * 0.6) * 1.2))}
  ${hasMark ? `<g transform="translate(${width / 2 - height * 0.22} ${height * 0.28}) scale(${(height * 0.44) / 64})" opacity="0.9">${drawMark()}</g>` : ''}`;

/** Draws a placeholder for countries whose flag is missing. The view box is 96 by 64. */
export const drawNoFlag = () => `<rect width="96" height="64" fill="#484848"/>
  <g fill="none" stroke="#b9b9b9" stroke-width="4" stroke-linecap="round" stroke-linejoin="round">
    <path d="M37 50V16M37 18C45 13 50 23 60 18V36C50 41 45 31 37 36"/></g>`;
