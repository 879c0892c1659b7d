/** Translations of a text from the server, by locale. */
export type LocalizedTexts = Partial<Record<string, string>>;

/**
 * Returns the text in the given language. If it is missing, returns the English text, or else the
 * fallback.
 */
export const getLocalizedText = (
  texts: LocalizedTexts | null | undefined,
  locale: string,
  fallback = '',
): string => texts?.[locale] || texts?.en || fallback;
