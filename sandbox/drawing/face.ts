/*
 * Draws a portrait as an SVG string with DiceBear, using one throw of the dice as its seed, so
 * equal dice give equal faces.
 */
import {createAvatar} from '@dicebear/core';
import * as peeps from '@dicebear/open-peeps';
import {TINTS} from './crest';
import type {Dice} from './dice';
import {mix} from './svg';

/**
 * DiceBear takes hex colors without the leading number sign, so slice removes it.
 */
const BACKGROUNDS = Object.values(TINTS).map(tint => mix(tint, '#ffffff', 0.2).slice(1));

export const face = (dice: Dice): string =>
  createAvatar(peeps, {
    // Ids that differ in one digit would give twins.
    seed: String(dice.between(0, 1)),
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
