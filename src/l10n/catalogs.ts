/*
 * Maps each language code to a function that returns its texts. English is imported at once, as it
 * is the default and `enMessages` gives other modules the list of texts. The other catalogs are
 * required inside their functions, so looking at the keys loads nothing. The same keys define
 * `Locale` and the check in `isLocale`, so a new entry extends both.
 */
import en from '../../catalogs/en.json';

/** Texts by message ID. If a text is missing or empty, the English text is shown. */
export type Catalog = Readonly<Record<string, string>>;

export const DEFAULT_LOCALE = 'en';

export const enMessages = en;

const LOADERS = {
  ar: (): Catalog => require('../../catalogs/ar.json'),
  de: (): Catalog => require('../../catalogs/de.json'),
  en: (): Catalog => en,
  es: (): Catalog => require('../../catalogs/es.json'),
  fi: (): Catalog => require('../../catalogs/fi.json'),
  fr: (): Catalog => require('../../catalogs/fr.json'),
  hr: (): Catalog => require('../../catalogs/hr.json'),
  id: (): Catalog => require('../../catalogs/id.json'),
  ja: (): Catalog => require('../../catalogs/ja.json'),
  ko: (): Catalog => require('../../catalogs/ko.json'),
  mk: (): Catalog => require('../../catalogs/mk.json'),
  ms: (): Catalog => require('../../catalogs/ms.json'),
  pl: (): Catalog => require('../../catalogs/pl.json'),
  pt: (): Catalog => require('../../catalogs/pt.json'),
  'pt-br': (): Catalog => require('../../catalogs/pt-br.json'),
  ru: (): Catalog => require('../../catalogs/ru.json'),
  sv: (): Catalog => require('../../catalogs/sv.json'),
  th: (): Catalog => require('../../catalogs/th.json'),
  tl: (): Catalog => require('../../catalogs/tl.json'),
  tr: (): Catalog => require('../../catalogs/tr.json'),
  vi: (): Catalog => require('../../catalogs/vi.json'),
  zh: (): Catalog => require('../../catalogs/zh.json'),
};

export type Locale = keyof typeof LOADERS;

/** Returns the catalog of a language. A catalog is loaded only when it is first needed. */
export const getCatalog = (locale: Locale): Catalog => LOADERS[locale]();

/**
 * Only own keys count, so "constructor", which all objects inherit, isn't a locale. The comparison
 * is exact: "pt-br" passes, but "pt-BR" doesn't.
 */
export const isLocale = (code: string): code is Locale => Object.hasOwn(LOADERS, code);
