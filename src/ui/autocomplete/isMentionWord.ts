/**
 * Tells whether a word starts with "@"; null, undefined and an empty string give false.
 */
export const isMentionWord = (word: string | null | undefined): boolean =>
  word?.startsWith('@') ?? false;
