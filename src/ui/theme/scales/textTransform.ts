/**
 * Holds the same `text-transform` keyword that `DottedText` checks for.
 */
export const uppercase = 'uppercase';
