/**
 * Holds two separate tables of languages, which differ in shape and use. `chooseLocale.ts` filters
 * `FULL_LIST` with `isLocale`, so an entry without a catalog, such as "it", isn't offered. The
 * reverse also occurs: "pt-br" and "tl" have catalogs but no entry in `FULL_LIST`, so users can't
 * choose them in the settings. The entries of `LIST` are built by `createLanguageOption` and
 * aren't checked against the catalogs.
 */
export interface Language {
  /**
   * Must equal the catalog's key in `catalogs.ts`. Device languages are put in lower case and cut
   * at the first hyphen or underscore before they are compared with it, so an ID with a region,
   * such as "pt-br", would never match a device.
   */
  id: string;
  /** The name of the language in the language itself. */
  label: string;
  /**
   * Can contain more than the name, as in "Arabic (BETA)", so it isn't suitable as a key.
   */
  english: string;
}

/** The names of languages. Users can only choose the languages that have a catalog. */
export const FULL_LIST: readonly Language[] = [
  {id: 'ar', label: 'العربية', english: 'Arabic (BETA)'},
  {id: 'be', label: 'Беларускі', english: 'Belarusian'},
  {id: 'bg', label: 'Български', english: 'Bulgarian'},
  {id: 'cs', label: 'Čeština', english: 'Czech'},
  {id: 'da', label: 'Dansk', english: 'Danish'},
  {id: 'de', label: 'Deutsch', english: 'German'},
  {id: 'el', label: 'Ελληνικά', english: 'Greek'},
  {id: 'en', label: 'English', english: 'English'},
  {id: 'es', label: 'Español', english: 'Spanish'},
  {id: 'et', label: 'Eesti', english: 'Estonian'},
  {id: 'fi', label: 'Suomi', english: 'Finnish'},
  {id: 'fr', label: 'Français', english: 'French'},
  {id: 'ga', label: 'Gaeilge', english: 'Irish'},
  {id: 'hi', label: 'हिंदी', english: 'Hindi'},
  {id: 'hr', label: 'Hrvatski', english: 'Croatian'},
  {id: 'hu', label: 'Magyar', english: 'Hungarian'},
  {id: 'id', label: 'Bahasa indonesia', english: 'Indonesian'},
  {id: 'is', label: 'Íslenska', english: 'Icelandic'},
  {id: 'it', label: 'Italiano', english: 'Italian'},
  {id: 'iw', label: 'עברית', english: 'Hebrew'},
  {id: 'ja', label: '日本語', english: 'Japanese'},
  {id: 'ko', label: '한국어', english: 'Korean'},
  {id: 'lt', label: 'Lietuvių', english: 'Lithuanian'},
  {id: 'lv', label: 'Latviešu', english: 'Latvian'},
  {id: 'mk', label: 'Македонски', english: 'Macedonian'},
  {id: 'ms', label: 'Bahasa melayu', english: 'Malay'},
  {id: 'mt', label: 'Malti', english: 'Maltese'},
  {id: 'nl', label: 'Nederlands', english: 'Dutch'},
  {id: 'no', label: 'Norsk', english: 'Norwegian'},
  {id: 'pl', label: 'Polski', english: 'Polish'},
  {id: 'pt', label: 'Português', english: 'Portuguese'},
  {id: 'ro', label: 'Română', english: 'Romanian'},
  {id: 'ru', label: 'Русский', english: 'Russian'},
  {id: 'sk', label: 'Slovenčina', english: 'Slovak'},
  {id: 'sl', label: 'Slovenščina', english: 'Slovenian'},
  {id: 'sq', label: 'Shqipe', english: 'Albanian'},
  {id: 'sr', label: 'Српски', english: 'Serbian'},
  {id: 'sv', label: 'Svenska', english: 'Swedish'},
  {id: 'th', label: 'ไทย', english: 'Thai'},
  {id: 'tr', label: 'Türkçe', english: 'Turkish'},
  {id: 'uk', label: 'Українська', english: 'Ukrainian'},
  {id: 'vi', label: 'Tiếng việt', english: 'Vietnamese'},
  {id: 'zh', label: '中文', english: 'Chinese'},
];

/**
 * Starts the `label` of each option in `LIST`. The code follows in upper case, so "pt-br" gives
 * "LANGUAGE-PT-BR".
 */
export const TRANSLATION_PREFIX = 'LANGUAGE-';

/**
 * `value` and `locale` hold the same code. Unlike in `Language`, `label` is a key and not a name
 * to show; the name in the language itself is `translatedName`. The region is a separate argument
 * because it can't be derived from the code in the same way for all entries: "en" has "EN", but
 * "pt-br" has "BR".
 */
const createLanguageOption = (
  value: string,
  name: string,
  region: string,
  translatedName: string,
) => ({
  value,
  locale: value,
  label: `${TRANSLATION_PREFIX}${value.toUpperCase()}`,
  name,
  region,
  translatedName,
});

/**
 * A constant of its own because both `LIST` and `ADDITIONAL_LANGUAGES` contain this object.
 */
const ARABIC = createLanguageOption('ar', 'arabic', 'AR', 'العربية');

/** Languages with the names that older APIs of the platform use, such as "german" for "de". */
export const LIST = [
  createLanguageOption('en', 'english', 'EN', 'English'),
  createLanguageOption('ko', 'korean', 'KO', '한국어'),
  createLanguageOption('pl', 'polish', 'PL', 'Polski'),
  createLanguageOption('ru', 'russian', 'RU', 'Русский'),
  createLanguageOption('es', 'spanish', 'ES', 'Español'),
  createLanguageOption('pt', 'portuguese', 'PT', 'Português'),
  createLanguageOption('pt-br', 'brazilian', 'BR', 'Português Brasileiro'),
  createLanguageOption('de', 'german', 'DE', 'Deutsch'),
  createLanguageOption('fr', 'french', 'FR', 'Français'),
  createLanguageOption('fi', 'finnish', 'FI', 'Suomi'),
  createLanguageOption('sv', 'swedish', 'SV', 'Svenska'),
  createLanguageOption('zh', 'chinese', 'ZH', '中文'),
  createLanguageOption('tr', 'turkish', 'TR', 'Türkçe'),
  createLanguageOption('id', 'indonesian', 'ID', 'Bahasa Indonesia'),
  createLanguageOption('th', 'thai', 'TH', 'ไทย'),
  createLanguageOption('ja', 'japanese', 'JA', '日本語'),
  ARABIC,
  createLanguageOption('hr', 'croatian', 'HR', 'Hrvatski'),
  createLanguageOption('mk', 'macedonian', 'MK', 'Македонски'),
];

/**
 * Keyed by language code. Arabic is also in `LIST`, so code that joins the two would get it twice.
 */
export const ADDITIONAL_LANGUAGES = {ar: ARABIC};
