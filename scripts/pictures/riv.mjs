// Writes interactive animations in the binary format (.riv) of the app's animation player. A file
// contains a drawing, animations of its parts, and a state machine that chooses an animation by its
// input.

const [INTEGER, TEXT, NUMBER, COLOR] = [0, 1, 2, 3];

/** The numeric key and the value type of each property in the file format. */
const PROPERTIES = {
  name: [4, TEXT],
  parentId: [5, INTEGER],
  width: [7, NUMBER],
  height: [8, NUMBER],
  x: [13, NUMBER],
  y: [14, NUMBER],
  rotation: [15, NUMBER],
  scaleX: [16, NUMBER],
  scaleY: [17, NUMBER],
  opacity: [18, NUMBER],
  pathWidth: [20, NUMBER],
  pathHeight: [21, NUMBER],
  color: [37, COLOR],
  objectId: [51, INTEGER],
  propertyKey: [53, INTEGER],
  animationName: [55, TEXT],
  fps: [56, INTEGER],
  duration: [57, INTEGER],
  loop: [59, INTEGER],
  frame: [67, INTEGER],
  interpolation: [68, INTEGER],
  value: [70, NUMBER],
  points: [125, INTEGER],
  innerRadius: [127, NUMBER],
  inputName: [138, TEXT],
  playedId: [149, INTEGER],
  stateToId: [151, INTEGER],
  conditionInputId: [155, INTEGER],
  operator: [156, INTEGER],
  mixTime: [158, INTEGER],
  blendedId: [165, INTEGER],
  blendedAt: [166, NUMBER],
  blendInputId: [167, INTEGER],
};

const TYPES = {
  artboard: 1,
  group: 2,
  shape: 3,
  ellipse: 4,
  rectangle: 7,
  triangle: 8,
  solidColor: 18,
  fill: 20,
  backboard: 23,
  keyedObject: 25,
  keyedProperty: 26,
  keyFrame: 30,
  animation: 31,
  star: 52,
  stateMachine: 53,
  number: 56,
  layer: 57,
  bool: 59,
  play: 61,
  anyState: 62,
  entry: 63,
  exit: 64,
  transition: 65,
  boolCondition: 71,
  blended: 75,
  blend: 76,
};

function encodeInteger(number) {
  const bytes = [];
  for (let rest = number; ; rest >>>= 7) {
    if (rest < 128) return [...bytes, rest];
    bytes.push((rest & 127) | 128);
  }
}

const ENCODERS = {
  [INTEGER]: encodeInteger,
  [TEXT]: text => [...encodeInteger(Buffer.byteLength(text)), ...Buffer.from(text)],
  [NUMBER]: number => [...new Uint8Array(Float32Array.of(number).buffer)],
  [COLOR]: color => [...new Uint8Array(Uint32Array.of(color).buffer)],
};

/**
 * Encodes a file. The types of all properties come first, so that a player can skip unknown
 * properties. The objects follow.
 */
function encode(objects) {
  const usedProperties = [...new Set(objects.flatMap(([, properties]) => Object.keys(properties)))];
  const encodedTypes = [];
  for (let i = 0; i < usedProperties.length; i += 4) {
    const word = usedProperties
      .slice(i, i + 4)
      .reduce((bits, name, n) => bits | (PROPERTIES[name][1] << (2 * n)), 0);
    encodedTypes.push(...ENCODERS[COLOR](word));
  }
  return Buffer.from([
    ...Buffer.from('RIVE'),
    ...[7, 0, 0],
    ...usedProperties.flatMap(name => encodeInteger(PROPERTIES[name][0])),
    0,
    ...encodedTypes,
    ...objects.flatMap(([type, properties]) => [
      ...encodeInteger(TYPES[type]),
      ...Object.entries(properties).flatMap(([name, value]) => {
        const [key, kind] = PROPERTIES[name];
        return [...encodeInteger(key), ...ENCODERS[kind](value)];
      }),
      0,
    ]),
  ]);
}

const FPS = 60;
const LINEAR = 1;
const [EQUAL, NOT_EQUAL] = [0, 1];

/** Creates the inputs and states of a state machine. States refer to animations by index. */
const MACHINES = {
  loop: () => ({states: [['play', {playedId: 0}]]}),
  /** Blends the two animations whose values in `at` are nearest to the input, below and above. */
  number: (input, {at}) => ({
    inputs: [['number', {inputName: input}]],
    states: [
      ['blend', {blendInputId: 0}],
      ...at.map((blendedAt, blendedId) => ['blended', {blendedId, blendedAt}]),
    ],
  }),
  /** Plays the second animation while the input is true, and the first animation otherwise. */
  bool: (input, {mixTime}) => ({
    inputs: [['bool', {inputName: input}]],
    states: [1, 0].flatMap(other => [
      ['play', {playedId: 1 - other}],
      ['transition', {stateToId: other, mixTime}],
      ['boolCondition', {conditionInputId: 0, operator: other ? EQUAL : NOT_EQUAL}],
    ]),
  }),
};

/**
 * Encodes an animation file. `parts` are {name, shape, color, width, height, parts, ...},
 * positioned relative to their parent. `animations` are {seconds, changes: {part: {property:
 * [[second, value], ...]}}}.
 */
export function encodeAnimation({size, parts, animations, machine: [kind, input, options]}) {
  const components = [['artboard', {name: 'Artboard', width: size, height: size}]];
  const ids = {};
  const add = (type, properties) => components.push([type, properties]) - 1;

  function addPart({name, shape, color, width, height, parts: inner = [], path, ...place}, parent) {
    const parentId = add(shape ? 'shape' : 'group', {parentId: parent, ...place});
    if (name) ids[name] = parentId;
    // The first shape in a file is drawn on top. Add inner parts first, so that they cover their
    // parent.
    for (const part of inner) addPart(part, parentId);
    if (!shape) return;
    add(shape, {parentId, pathWidth: width, pathHeight: height, ...path});
    add('solidColor', {parentId: add('fill', {parentId}), color: (0xff000000 | color) >>> 0});
  }
  for (const part of parts) addPart(part, 0);

  const timelines = animations.flatMap(({seconds = 1, changes}, index) => [
    [
      'animation',
      {animationName: `Animation ${index}`, fps: FPS, duration: seconds * FPS, loop: 1},
    ],
    ...Object.entries(changes).flatMap(([part, properties]) => [
      ['keyedObject', {objectId: ids[part]}],
      ...Object.entries(properties).flatMap(([property, frames]) => [
        ['keyedProperty', {propertyKey: PROPERTIES[property][0]}],
        ...frames.map(([second, value]) => [
          'keyFrame',
          {frame: Math.round(second * FPS), interpolation: LINEAR, value},
        ]),
      ]),
    ]),
  ]);

  const {inputs = [], states} = MACHINES[kind](input, options);
  return encode([
    ['backboard', {}],
    ...components,
    ...timelines,
    ['stateMachine', {animationName: 'State Machine 1'}],
    ...inputs,
    ['layer', {inputName: 'Layer 1'}],
    ...states,
    ['anyState', {}],
    ['entry', {}],
    ['transition', {stateToId: 0}],
    ['exit', {}],
  ]);
}
