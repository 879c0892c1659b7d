// Of Macedonian, Chromium only knows the plural rules, so `Intl` would write dates, relative times
// and numbers in English. This module adds the formats that the app uses.

const {DateTimeFormat, NumberFormat} = Intl;

/** The names of months and weekdays, by their English abbreviations. */
const NAMES: Readonly<Record<string, string>> = {
  ...{Jan: 'јануари', Feb: 'февруари', Mar: 'март', Apr: 'април', May: 'мај', Jun: 'јуни'},
  ...{Jul: 'јули', Aug: 'август', Sep: 'септември', Oct: 'октомври', Nov: 'ноември'},
  ...{Dec: 'декември', Sun: 'недела', Mon: 'понеделник', Tue: 'вторник', Wed: 'среда'},
  ...{Thu: 'четврток', Fri: 'петок', Sat: 'сабота'},
};

/** The singular and plural of each unit after "пред" (ago) or "за" (in). */
const UNITS = {
  second: ['секунда', 'секунди'],
  minute: ['минута', 'минути'],
  hour: ['час', 'часа'],
  day: ['ден', 'дена'],
  week: ['седмица', 'седмици'],
  month: ['месец', 'месеци'],
  quarter: ['тримесечје', 'тримесечја'],
  year: ['година', 'години'],
} as const;

const abbreviate = (name: string) => (name.length > 3 ? `${name.slice(0, 3)}.` : name);

function createDateFormat(locale: string, options: Intl.DateTimeFormatOptions = {}) {
  // Russian dates have the same order and punctuation, so only replace the words.
  const russian = new DateTimeFormat(locale.replace('mk', 'ru'), options);
  const {timeZone} = russian.resolvedOptions();
  const english = new DateTimeFormat('en', {month: 'short', weekday: 'short', timeZone});

  function formatToParts(date?: Date | number): Intl.DateTimeFormatPart[] {
    const englishParts = english.formatToParts(date);
    return russian.formatToParts(date).map(({type, value}, index, parts) => {
      // A time follows "во" (at), where Russian dates have "в" or nothing.
      if (type === 'literal' && index > 0 && parts[index + 1]?.type === 'hour')
        return {type, value: value.replace(/( в)? $/, ' во ')};
      const name = NAMES[englishParts.find(part => part.type === type)?.value ?? ''];
      const isNumber = /\d/.test(value);
      if (!name || isNumber) return {type, value};
      return {type, value: options[type as 'month'] === 'long' ? name : abbreviate(name)};
    });
  }
  const format = (date?: Date | number) =>
    formatToParts(date)
      .map(({value}) => value)
      .join('');
  return {format, formatToParts, resolvedOptions: () => russian.resolvedOptions()};
}

/** German numbers look the same. */
const createNumberFormat = (locale: string, options?: Intl.NumberFormatOptions) =>
  new NumberFormat(locale.replace('mk', 'de'), options);

function createRelativeTimeFormat(locale: string) {
  const numbers = createNumberFormat(locale);
  const plurals = new Intl.PluralRules('mk');
  function format(value: number, unit: string): string {
    const [singular, plural] = UNITS[unit.replace(/s$/, '') as keyof typeof UNITS];
    const isPast = value < 0 || Object.is(value, -0);
    const amount = Math.abs(value);
    const noun = plurals.select(amount) === 'one' ? singular : plural;
    return `${isPast ? 'пред' : 'за'} ${numbers.format(amount)} ${noun}`;
  }
  return {format};
}

interface FormatConstructor {
  new (locales?: unknown, options?: unknown): object;
  supportedLocalesOf(locales: unknown): string[];
}

/** Returns the tag of the preferred language, such as "mk-u-nu-latn", if that is Macedonian. */
const findMacedonianTag = (locales: unknown) => /^mk\b[^,]*/.exec(String(locales))?.[0];

/** Replaces a constructor of `Intl` with one that also supports Macedonian. */
function addMacedonian(
  name: 'DateTimeFormat' | 'NumberFormat' | 'RelativeTimeFormat',
  createFormat: (locale: string, options?: object) => object,
): void {
  const Original = Intl[name] as unknown as FormatConstructor;
  // This can't be a class, because packages also call `Intl.DateTimeFormat()` without `new`.
  function Replacement(locales?: unknown, options?: object) {
    const tag = findMacedonianTag(locales);
    return tag ? createFormat(tag, options) : new Original(locales, options);
  }
  Replacement.prototype = Original.prototype;
  Replacement.supportedLocalesOf = (locales: unknown) => {
    const tag = findMacedonianTag(locales);
    return tag ? [tag] : Original.supportedLocalesOf(locales);
  };
  Object.assign(Intl, {[name]: Replacement});
}

export function addMacedonianFormats(): void {
  addMacedonian('DateTimeFormat', createDateFormat);
  addMacedonian('NumberFormat', createNumberFormat);
  addMacedonian('RelativeTimeFormat', createRelativeTimeFormat);
}
