import {gray50, gray60, gray70, gray80} from './palette';

/** Lines and borders. */
export const alt1 = gray60;
/** Placeholders and quiet fills. */
export const alt2 = gray50;
/** Raised surfaces. */
export const base = gray70;
/** What screens stand on. */
export const body = gray80;
