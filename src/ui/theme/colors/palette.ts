/** Each color has eleven shades, from 0 (lightest) to 100 (darkest). */
export const amber0 = '#fff5d9';
export const amber10 = '#ffeeac';
export const amber20 = '#ffe57d';
export const amber30 = '#ffda4f';
export const amber40 = '#ffcd25';
/**
 * The color of `caution`.
 */
export const amber50 = '#ffbf00';
export const amber60 = '#e2ab06';
export const amber70 = '#c09e0d';
export const amber80 = '#987613';
export const amber90 = '#6c5614';
export const amber100 = '#403410';

export const blue0 = '#bfeaff';
export const blue10 = '#97e0ff';
/**
 * The tokens look up shades by their export names, so renaming one also means changing
 * `fromPalette` calls such as `fromPalette('blue20')`.
 */
export const blue20 = '#6ed4ff';
export const blue30 = '#45c7ff';
export const blue40 = '#20b9ff';
export const blue50 = '#00aaff';
export const blue60 = '#0599e4';
export const blue70 = '#0a86c4';
export const blue80 = '#0f6f9f';
export const blue90 = '#115476';
export const blue100 = '#0f384d';

export const emerald0 = '#c4ffd3';
export const emerald10 = '#a1fcb8';
export const emerald20 = '#7ff69d';
export const emerald30 = '#60ee84';
export const emerald40 = '#47e36e';
/**
 * Shared by `success`, `win`, `online` and the enabled `premium` role, so a change here affects
 * all of them.
 */
export const emerald50 = '#32d35a';
export const emerald60 = '#23bf4a';
export const emerald70 = '#17a53b';
export const emerald80 = '#0f862d';
export const emerald90 = '#096420';
export const emerald100 = '#054014';

/**
 * Must keep all six digits, because `blend` reads the color as one 24-bit number. The short form
 * "#fff" would become `rgba(0, 15, 255, …)`.
 */
export const gray0 = '#ffffff';
export const gray10 = '#dddddd';
export const gray20 = '#b4b4b4';
export const gray30 = '#8c8c8c';
export const gray40 = '#676767';
export const gray50 = '#484848';
export const gray60 = '#303030';
export const gray70 = '#1f1f1f';
/**
 * The background of screens, and therefore also the color of the gradients that fade into it.
 */
export const gray80 = '#161616';
export const gray90 = '#121212';
export const gray100 = '#000000';
/** Despite its number, this shade is between `gray20` and `gray30`. */
export const gray200 = '#A0A0A0';

export const orange0 = '#ffddcc';
export const orange10 = '#ffc19f';
export const orange20 = '#ffa371';
export const orange30 = '#ff8646';
export const orange40 = '#ff6c20';
/**
 * The enabled `primary` color. The `master` league repeats this value as a literal, so it doesn't
 * follow a change here.
 */
export const orange50 = '#ff5500';
export const orange60 = '#e84d00';
export const orange70 = '#cc4400';
export const orange80 = '#ac3900';
export const orange90 = '#8a2e00';
export const orange100 = '#662200';

export const ruby0 = '#ffd3da';
export const ruby10 = '#ffa6b6';
export const ruby20 = '#ff778f';
export const ruby30 = '#ff4b6a';
export const ruby40 = '#ff2248';
/**
 * Shared by `error`, `destructive` and the enabled `alert` role.
 */
export const ruby50 = '#ff002b';
export const ruby60 = '#e80128';
export const ruby70 = '#cc0426';
export const ruby80 = '#ac0924';
export const ruby90 = '#8a0c21';
export const ruby100 = '#660e1d';
