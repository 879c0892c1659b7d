const USER = String.raw`[-;:&=+$,\w]+@`;
const HOST = '[A-Za-z0-9.-]+(?::[0-9]+)?';
const START = String.raw`([A-Za-z]{3,9}:(?:\/\/)?)(?:${USER})?${HOST}|(?:www\.|${USER})${HOST}`;
const TAIL = String.raw`(?:\/[+~%/.\w-]*)?\??[-+=&;%@.\w]*#?[.!/\w]*`;

/** Group 1 is the link. Slow on a very long word: search a text with `findLink`. */
export const EMBED_URL_REGEX = new RegExp(`((${START})(${TAIL})?)`);

/** How long a text rests, in ms, before it is searched for a link. */
export const EMBED_URL_CHECK_DELAY = 500;

/** How many characters show before "Show more". One may type any number. */
export const POST_MAX_LENGTH = 500;
export const COMMENT_MAX_LENGTH = 300;
