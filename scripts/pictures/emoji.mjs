// The SVG content of each emoji, by file name. The view box is 32 by 32.
import {createRequire} from 'node:module';

/**
 * The JSON is loaded with a CommonJS require, which needs no import attribute. Each icon's body is
 * SVG markup without the outer svg element.
 */
const {icons} = createRequire(import.meta.url)('@iconify-json/fluent-emoji-flat/icons.json');
/**
 * A name that the icon set lacks throws here while the module loads, because body is read from
 * undefined.
 */
const getEmoji = name => icons[name].body;

/**
 * The default colour of lines, shapes and dots. drawBox has no default, so its callers pass INK
 * themselves.
 */
const INK = '#2b1c33';
const ORANGE = '#ff5500';

/**
 * Strokes the path and leaves its inside empty, so open curves such as mouths stay lines. Round
 * caps add half the width at both ends, 0.8 at the default 1.6. The width comes after the colour,
 * so a caller that changes only the width still has to pass INK.
 */
const drawLine = (path, color = INK, width = 1.6) =>
  `<path d="${path}" fill="none" stroke="${color}" stroke-width="${width}" stroke-linecap="round" stroke-linejoin="round"/>`;
const drawShape = (path, color = INK) => `<path d="${path}" fill="${color}"/>`;
const drawDot = (x, y, r, color = INK) => `<circle cx="${x}" cy="${y}" r="${r}" fill="${color}"/>`;
const drawBox = (x, y, width, height, radius, color) =>
  `<rect x="${x}" y="${y}" width="${width}" height="${height}" rx="${radius}" fill="${color}"/>`;
/**
 * Turns the markup about (16, 16), the centre of the view box, so a centred drawing stays centred.
 * Positive degrees turn clockwise, because y grows downwards.
 */
const rotate = (degrees, inside) => `<g transform="rotate(${degrees} 16 16)">${inside}</g>`;
/**
 * The point (x, y) is the tip at the top, and the drop hangs about 6.7 below it: drawTear(8.5, 16)
 * ends near y 22.7.
 */
const drawTear = (x, y) => drawShape(`M${x} ${y}l2 3.600a2.200 2.200 0 1 1-4 0Z`, '#5ad1ff');

/**
 * The box spans 7 to 25 and 3 to 29, so its centre is the point that rotate turns about. The shine
 * is inside the rotation too and keeps its place in the card's corner.
 */
const drawCard = (color, shine) =>
  rotate(12, drawBox(7, 3, 18, 26, 2.5, color) + drawLine('M10.500 13V6.500H15', shine));

/**
 * The letters are path data and not text, so the result depends on no font.
 */
const drawSticker = (color, letters) =>
  drawBox(1, 5, 30, 22, 6, color) + drawLine(letters, '#fff', 2.6);
/**
 * The arc runs round the left side and leaves the gap on the right, with x near the letter's
 * centre. The path starts with an absolute M, so two letters can be joined into one path: 9.5 and
 * 22 start at 12.5 and 25.
 */
const getLetterG = x => `M${x + 3} 11.800a4.400 5.200 0 1 0 1.600 4.700h-3.400`;

/** Draws the app's mascot, a fox, with the given face. */
const drawMascot = face =>
  drawShape('M3 2L13 8H19L29 2L28 15L31 20L16 30L1 20L4 15Z', ORANGE) +
  drawShape('M5.500 6.500L10 9.500L6 12.500ZM26.500 6.500L22 9.500L26 12.500Z', '#8f2d00') +
  drawShape('M1 20Q10 17 16 22Q22 17 31 20L16 30Z', '#fff') +
  drawShape('M13.800 21H18.200L16 23.500Z') +
  face;

/** Draws a small ghost with the given face. */
const drawGhost = (color, face) =>
  drawShape('M4 14a12 12 0 0 1 24 0V30l-4-3-4 3-4-3-4 3-4-3-4 3Z', color) + face;
/**
 * Both eyes lie 4.5 from the middle, x 16. The face of vantrelMeh leaves them out and draws flat
 * lines instead.
 */
const eyes = drawDot(11.5, 13.5, 1.9) + drawDot(20.5, 13.5, 1.9);

/**
 * Later parts cover earlier ones, so the order matters. The head hides the foot of the antenna and
 * the middle of the orange bar, which leaves 3 units visible on either side, and the face comes
 * last.
 */
const drawRobot = face =>
  drawLine('M16 9V4', '#9aa3b2') +
  drawDot(16, 3.5, 2.3, ORANGE) +
  drawBox(1, 14, 30, 8, 2, ORANGE) +
  drawBox(4, 8, 24, 21, 5, '#cfd6e2') +
  face;

/**
 * The values are bare markup, so whatever turns them into images has to add the svg element and
 * its view box.
 */
export const emoji = {
  grinningFaceWithBigEyes: getEmoji('grinning-face-with-big-eyes'),
  faceWithTearsOfJoy: getEmoji('face-with-tears-of-joy'),
  winkingFace: getEmoji('winking-face'),
  smilingFaceWithSunglasses: getEmoji('smiling-face-with-sunglasses'),
  smilingFaceWithHeartEyes: getEmoji('smiling-face-with-heart-eyes'),
  slightlySmilingFace: getEmoji('slightly-smiling-face'),
  faceWithTongue: getEmoji('face-with-tongue'),
  frowningFace: getEmoji('frowning-face'),
  cryingFace: getEmoji('crying-face'),
  angryFace: getEmoji('angry-face'),
  wave: getEmoji('waving-hand'),
  okHand: getEmoji('ok-hand'),
  thumbsUp: getEmoji('thumbs-up'),
  thumbsDown: getEmoji('thumbs-down'),
  tiltedFace: rotate(-22, getEmoji('face-with-symbols-on-mouth')),
  foldedHands: getEmoji('folded-hands'),
  redHeart: getEmoji('red-heart'),
  fire: getEmoji('fire'),
  points1337: rotate(
    -10,
    drawLine(
      'M2 9.500L4.500 7V18M8.500 7H13.500L10.500 11.500a3.300 3.300 0 1 1-2 6M16.500 7H21.500L18.500 11.500a3.300 3.300 0 1 1-2 6M24.500 7H30.500L26.500 18M3 22.500H28M7 26.500H24',
      '#f8312f',
      2,
    ),
  ),
  salt: getEmoji('salt'),
  yellowCard: drawCard('#ffcf26', '#fff0a8'),
  redCard: drawCard('#f8312f', '#ff9c9b'),
  unquenza: drawMascot(
    drawDot(11, 16, 1.6) +
      drawDot(21, 16, 1.6) +
      drawLine(
        'M8.500 13.500L12.500 12M23.500 13.500L19.500 12M13.500 26.500Q16 24.300 18.500 26.500',
        INK,
        1.2,
      ) +
      drawTear(23, 17.5),
  ),
  quenza: drawMascot(
    drawLine('M8.500 16Q11 12 13.500 16M18.500 16Q21 12 23.500 16') +
      drawLine('M12.500 24.300Q16 27.500 19.500 24.300', INK, 1.2),
  ),
  popcorn: getEmoji('popcorn'),
  gg: drawSticker('#14a44d', getLetterG(9.5) + getLetterG(22)),
  ez: drawSticker(
    '#1f7cf2',
    'M13.500 11H6.500V21H13.500M6.500 16H12.500M18 11H25.500L18 21H25.500',
  ),

  woot: getEmoji('star-struck'),
  coolOrsik: drawRobot(
    drawShape('M4 13H28V15L26.500 19.500H18.500L17 16H15L13.500 19.500H5.500L4 15Z') +
      drawLine('M8 17L10 15M21 17L23 15', '#fff', 1) +
      drawLine('M12 24Q17 26.500 21 23'),
  ),
  belto:
    drawBox(0.5, 11, 31, 10, 3, '#a3272a') +
    drawBox(2.5, 13, 4, 6, 1, '#ffcf26') +
    drawBox(25.5, 13, 4, 6, 1, '#ffcf26') +
    drawShape('M16 5L24 9.500V22.500L16 27L8 22.500V9.500Z', '#ffcf26') +
    drawShape(
      'M16 10l1.800 3.800 4.100.500-3 2.900.800 4.100-3.700-2-3.700 2 .800-4.100-3-2.900 4.100-.500Z',
      '#b86e00',
    ),
  orsik: drawRobot(
    drawBox(7, 12, 18, 8, 4, INK) +
      drawDot(12, 16, 2, '#5ad1ff') +
      drawDot(20, 16, 2, '#5ad1ff') +
      drawLine('M12 23.500V25.500M16 23.500V25.500M20 23.500V25.500'),
  ),
  mipsa: getEmoji('dog-face'),
  dadada: getEmoji('man-dancing'),
  noob: getEmoji('hatching-chick'),
  smurf: getEmoji('disguised-face'),
  cpt: rotate(
    -10,
    drawShape('M2 7Q16 11 30 7V23Q16 27 2 23Z', ORANGE) +
      drawLine('M2.600 9.500Q16 13.300 29.400 9.500M2.600 21Q16 24.800 29.400 21', '#fff', 1) +
      drawLine('M18.300 14.600a3.300 3.300 0 1 0 0 4.800', '#fff', 2.2),
  ),

  vantrelHappy: drawGhost('#7be08f', eyes + drawShape('M10.500 18H21.500a5.500 5.500 0 0 1-11 0Z')),
  vantrelMeh: drawGhost(
    '#c9b8f5',
    drawLine('M9 13.500H13.500M18.500 13.500H23M12 20.500L20 19.500', INK, 1.9),
  ),
  vantrelCrying: drawGhost(
    '#6f9bf5',
    eyes +
      drawLine('M12.500 22Q16 18 19.500 22', INK, 1.9) +
      drawTear(8.5, 16) +
      drawTear(23.5, 16),
  ),
  vantrelAngry: drawGhost(
    '#ff6b6b',
    eyes +
      drawLine('M8.500 9L14 11.500M23.500 9L18 11.500M12 21.500Q16 18.500 20 21.500', INK, 1.9),
  ),
};
