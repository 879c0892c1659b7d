/** Returns the name for screen readers, e.g. "big smile" for ":7_big_smile.png:". */
export const getEmojiName = (text: string): string =>
  text.replace(/^:(\d+_)?|(\.\w+)?:$/g, '').replaceAll('_', ' ');
