const USER = String.raw`[-;:&=+$,\w]+@`;
const HOST = '[A-Za-z0-9.-]+(?::[0-9]+)?';
const START = String.raw`([A-Za-z]{3,9}:(?:\/\/)?)(?:${USER})?${HOST}|(?:www\.|${USER})${HOST}`;
const TAIL = String.raw`(?:\/[+~%/.\w-]*)?\??[-+=&;%@.\w]*#?[.!/\w]*`;

/**
 * Finds a link in a word, and captures it as group 1. To search a whole text, use `findLink`,
 * because this regex is slow for long strings.
 */
export const EMBED_URL_REGEX = new RegExp(`((${START})(${TAIL})?)`);

/** How many milliseconds after the last keystroke the text is searched for a link. */
export const EMBED_URL_CHECK_DELAY = 500;

/** How many characters of a post are shown before "Show more". The input has no limit. */
export const POST_MAX_LENGTH = 500;
export const COMMENT_MAX_LENGTH = 300;
