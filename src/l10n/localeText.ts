/** A text that a service sends in several languages, by locale. */
export type LocaleTexts = Partial<Record<string, string>>;

/** The text in the given language, else in English, else the fallback. */
export const localeText = (
  texts: LocaleTexts | null | undefined,
  locale: string,
  fallback = '',
): string => texts?.[locale] || texts?.en || fallback;
