/*
 * Holds a single shared service that creates `IntlShape` objects from its current locale and
 * messages. The constructor starts `updateLocaleMessages`, which stores the English catalog in
 * `catalogs`, copies it to `translations` and then to `messages`. This finishes asynchronously, so
 * an `IntlShape` requested right after the import has no messages yet and uses the default text of
 * each message.
 */
import {createIntl, createIntlCache, type IntlShape} from 'react-intl';
import {type Catalog, DEFAULT_LOCALE, enMessages} from './catalogs';
import {onFormatError} from './onFormatError';

type Catalogs = Readonly<Record<string, Catalog | undefined>>;

/** Formats texts outside of components. These texts are always English, even if the app isn't. */
class IntlProvider {
  readonly cache = createIntlCache();
  locale: string = DEFAULT_LOCALE;
  messages: Catalog = {};
  /** The catalogs that have been loaded so far, by locale. */
  translations: Catalogs = {};
  private catalogs: Catalogs = {};

  constructor() {
    void this.updateLocaleMessages(DEFAULT_LOCALE);
  }

  /**
   * Each call takes the current locale and messages, so an object obtained earlier doesn't follow
   * later changes. The shared cache lets them reuse their formatters.
   */
  getIntl = (): IntlShape =>
    createIntl({locale: this.locale, messages: this.messages, onError: onFormatError}, this.cache);

  async updateLocaleMessages(locale: string): Promise<this> {
    // Must come before `loadLocales`, which stores the catalog under `this.locale`. Otherwise
    // `getMessages(locale)` could find nothing.
    this.setLocale(locale);
    if (!this.translations[locale]) {
      await this.loadLocales(locale);
      this.setTranslations({...this.translations, [locale]: this.getMessages(locale)});
    }
    this.setMessages(this.translations[locale] ?? {});
    return this;
  }

  async loadLocales(_locale: string): Promise<Catalog> {
    this.overrideWithProjectLocaleMessages({[this.locale]: enMessages});
    return enMessages;
  }

  getMessages = (locale: string): Catalog | undefined => this.catalogs[locale];

  overrideWithProjectLocaleMessages(catalogs: Catalogs): void {
    this.catalogs = catalogs;
  }

  setLocale(locale: string): void {
    this.locale = locale;
  }

  setMessages(messages: Catalog): void {
    this.messages = messages;
  }

  setTranslations(translations: Catalogs): void {
    this.translations = translations;
  }
}

export const IntlProviderService = new IntlProvider();
