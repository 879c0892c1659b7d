/** A text that a service sends in several languages, by locale. */
export type LocalizedTexts = Partial<Record<string, string>>;

/** The text in the given language, else in English, else the fallback. */
export const getLocalizedText = (
  texts: LocalizedTexts | null | undefined,
  locale: string,
  fallback = '',
): string => texts?.[locale] || texts?.en || fallback;
