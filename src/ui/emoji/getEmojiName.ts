/** What an emoji is called aloud: "thumbs up" for ":thumbs_up:", "big smile" for ":7_big_smile.png:". */
export const getEmojiName = (text: string): string =>
  text.replace(/^:(\d+_)?|(\.\w+)?:$/g, '').replaceAll('_', ' ');
