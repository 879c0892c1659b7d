import ar from '../../catalogs/ar.json';
import de from '../../catalogs/de.json';
import en from '../../catalogs/en.json';
import es from '../../catalogs/es.json';
import fi from '../../catalogs/fi.json';
import fr from '../../catalogs/fr.json';
import hr from '../../catalogs/hr.json';
import id from '../../catalogs/id.json';
import ja from '../../catalogs/ja.json';
import ko from '../../catalogs/ko.json';
import mk from '../../catalogs/mk.json';
import ms from '../../catalogs/ms.json';
import pl from '../../catalogs/pl.json';
import pt from '../../catalogs/pt.json';
import ptBr from '../../catalogs/pt-br.json';
import ru from '../../catalogs/ru.json';
import sv from '../../catalogs/sv.json';
import th from '../../catalogs/th.json';
import tl from '../../catalogs/tl.json';
import tr from '../../catalogs/tr.json';
import vi from '../../catalogs/vi.json';
import zh from '../../catalogs/zh.json';

/** Texts by message id. An empty text, like a missing one, is not translated yet. */
export type Catalog = Readonly<Record<string, string>>;

export const DEFAULT_LOCALE = 'en';

export const enMessages = en;

const CATALOGS = {
  en,
  ar,
  ru,
  pl,
  tr,
  de,
  pt,
  'pt-br': ptBr,
  fi,
  fr,
  es,
  sv,
  hr,
  ko,
  mk,
  zh,
  ja,
  id,
  th,
  ms,
  tl,
  vi,
};

export type Locale = keyof typeof CATALOGS;

export const catalogsByLocale: Readonly<Record<Locale, Catalog>> = CATALOGS;

export const isLocale = (code: string): code is Locale => Object.hasOwn(catalogsByLocale, code);

export const hasTexts = (code: string): boolean =>
  isLocale(code) && Object.values(catalogsByLocale[code]).some(Boolean);
