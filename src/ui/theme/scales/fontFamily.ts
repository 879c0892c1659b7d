/**
 * Holds the name of the font without any fallback fonts.
 */
export const play = 'Play';
