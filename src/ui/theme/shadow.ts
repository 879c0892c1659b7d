/*
 * Combines shadow lengths with a translucent black, which `makeShadow` separates again.
 */
import {black} from './colors/blackAndWhite';

export const s = {hOffset: 0, vOffset: 2, blur: 8, spread: 4, ...black.emphasis.low};
export const m = {hOffset: 0, vOffset: 4, blur: 16, spread: 4, ...black.emphasis.medium};
