/**
 * Holds the font weights as CSS keywords instead of numbers.
 */
export const normal = 'normal';
export const bold = 'bold';
