import {createAvatar} from '@dicebear/core';
import * as peeps from '@dicebear/open-peeps';
import {TINTS} from './drawCrest';
import type {SeededRandom} from './SeededRandom';
import {mixColors} from './svg';

const BACKGROUNDS = Object.values(TINTS).map(tint => mixColors(tint, '#ffffff', 0.2).slice(1));

export const drawFace = (random: SeededRandom): string =>
  createAvatar(peeps, {
    // Don't use the player's id as the seed. Ids that differ in only one digit give similar faces.
    seed: String(random.between(0, 1)),
    size: 256,
    scale: 92,
    translateY: 4,
    translateX: -3,
    backgroundColor: BACKGROUNDS,
    face: [
      'calm',
      'cheeky',
      'cute',
      'driven',
      'explaining',
      'serious',
      'smile',
      'smileBig',
      'smileLOL',
      'suspicious',
    ],
    maskProbability: 0,
  }).toString();
