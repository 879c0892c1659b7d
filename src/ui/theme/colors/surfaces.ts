import {gray50, gray60, gray70, gray80} from './palette';

/** For lines and borders. */
export const alt1 = gray60;
/** For placeholders and less prominent backgrounds. */
export const alt2 = gray50;
/** For raised surfaces such as cards. */
export const base = gray70;
/** The background of screens. */
export const body = gray80;
