const USER = String.raw`[-;:&=+$,\w]+@`;
const HOST = '[A-Za-z0-9.-]+(?::[0-9]+)?';
const START = String.raw`([A-Za-z]{3,9}:(?:\/\/)?)(?:${USER})?${HOST}|(?:www\.|${USER})${HOST}`;
const TAIL = String.raw`(?:\/[+~%/.\w-]*)?\??[-+=&;%@.\w]*#?[.!/\w]*`;

/**
 * Finds a link in a word, and captures it as group 1. To search a whole text, use `findLink`,
 * because this regex is slow for long strings.
 */
export const EMBED_URL_REGEX = new RegExp(`((${START})(${TAIL})?)`);

/** The time between the last keystroke and the search for a link, in milliseconds. */
export const EMBED_URL_CHECK_DELAY = 500;

/** Longer posts can be written, but are truncated and get a "Show more" button. */
export const POST_MAX_LENGTH = 500;
export const COMMENT_MAX_LENGTH = 300;
