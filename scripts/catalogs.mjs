// Checks the message catalogs and the generated types of the messages' arguments. With these types,
// the compiler reports a missing argument. With --write, the script sorts the catalogs, adds the
// names of countries and months to translations, and generates the types. Missing translations are
// only listed, because app.config.ts rejects them in production builds.
import {readdirSync, readFileSync, writeFileSync} from 'node:fs';
import {join} from 'node:path';
import {parse, TYPE} from '@formatjs/icu-messageformat-parser';

const PREFIX = 'packages.intl.';
const TYPES = 'src/l10n/generated/messageArguments.ts';
const shouldWrite = process.argv.includes('--write');
const problems = [];

/** Returns the names of a message's arguments and tags, each with its TypeScript type. */
function getArguments(text) {
  const found = new Map();
  const add = (name, type) => {
    if (found.get(name) !== 'number') found.set(name, type);
  };
  const visit = elements => {
    for (const element of elements) {
      if (element.type === TYPE.plural) add(element.value, 'number');
      else if (element.type === TYPE.tag) add(element.value, 'MessageTag');
      else if (element.type === TYPE.argument || element.type === TYPE.select) {
        add(element.value, 'MessageValue');
      } else if (element.type !== TYPE.literal && element.type !== TYPE.pound) {
        throw new Error(
          `{${element.value}} has a format, but messages only accept formatted values`,
        );
      }
      for (const {value} of Object.values(element.options ?? {})) visit(value);
      visit(element.children ?? []);
    }
  };
  visit(parse(text));
  return found;
}

const sortKeys = object =>
  Object.fromEntries(Object.entries(object).sort(([a], [b]) => (a < b ? -1 : 1)));

function readCatalog(file, getKnownTexts = () => ({})) {
  const path = join('catalogs', file);
  const source = readFileSync(path, 'utf8');
  const catalog = JSON.parse(source);
  const ids = [...source.matchAll(/^\s*"([^"]+)":/gm)].map(([, id]) => id);
  for (const id of ids) {
    if (!/^packages\.intl\.[\w-]+$/.test(id))
      problems.push(`${path}: ${id} isn't a valid message id`);
  }
  if (ids.length !== Object.keys(catalog).length) problems.push(`${path}: an id occurs twice`);
  if (shouldWrite) Object.assign(catalog, {...getKnownTexts(), ...catalog});
  const sortedSource = `${JSON.stringify(sortKeys(catalog), null, 2)}\n`;
  if (source !== sortedSource) {
    if (shouldWrite) writeFileSync(path, sortedSource);
    else problems.push(`${path} isn't sorted. Run npm run catalogs`);
  }
  // The generated types have the order of the English catalog, so return what was written.
  return sortKeys(catalog);
}

const englishCatalog = readCatalog('en.json');
const argumentsById = new Map();
for (const [id, text] of Object.entries(englishCatalog)) {
  try {
    argumentsById.set(id, getArguments(text));
    if (text.trim() !== text || text === '')
      throw new Error('the text is empty or has spaces around it');
  } catch (error) {
    problems.push(`en ${id}: ${error.message}`);
  }
}

/** Returns the language tag for `Intl`, which differs from the file name of some catalogs. */
const getStandardTag = code => ({tl: 'fil', pt: 'pt-PT', 'pt-br': 'pt'})[code] ?? code;

/** Returns the names of countries and months in a language, from the data of Node.js. */
function getStandardNames(code) {
  const countries = new Intl.DisplayNames(getStandardTag(code), {type: 'region'});
  const months = new Intl.DateTimeFormat(getStandardTag(code), {
    month: 'long',
    calendar: 'gregory',
  });
  return Object.fromEntries(
    Object.keys(englishCatalog).flatMap(id => {
      const [, country, month] = /\.(?:country_(\w\w)|month(\d+))$/.exec(id) ?? [];
      if (country) return [[id, countries.of(country.toUpperCase())]];
      return month ? [[id, months.format(new Date(2000, month - 1, 15))]] : [];
    }),
  );
}

/** Throws if a message lacks the plural form that the language needs for a number up to 200. */
function checkPlurals(elements, code) {
  for (const {type, value, pluralType, options = {}, children = []} of elements) {
    if (type === TYPE.plural) {
      const rules = new Intl.PluralRules(getStandardTag(code), {type: pluralType});
      for (let count = 0; count <= 200; count++) {
        const form = rules.select(count);
        if (!options[form] && !options[`=${count}`])
          throw new Error(`{${value}} lacks the plural form "${form}"`);
      }
    }
    for (const option of Object.values(options)) checkPlurals(option.value, code);
    checkPlurals(children, code);
  }
}

const formatArguments = messageArguments =>
  [...messageArguments]
    .map(entry => entry.join(': '))
    .sort()
    .join(', ');

function checkTranslation(id, text, code) {
  const messageArguments = argumentsById.get(id);
  if (!messageArguments) throw new Error('the English catalog lacks this message');
  if (text.trim() !== text || text === '')
    throw new Error('the text is empty or has spaces around it');
  if (/'['{}<>#]/.test(text)) throw new Error('a straight apostrophe begins quoted text. Write ’');
  const used = formatArguments(getArguments(text));
  if (used !== formatArguments(messageArguments))
    throw new Error(
      `the arguments are (${used}) instead of (${formatArguments(messageArguments)})`,
    );
  checkPlurals(parse(text), code);
}

for (const file of readdirSync('catalogs').filter(name => name !== 'en.json')) {
  const code = file.replace('.json', '');
  const catalog = readCatalog(file, () => getStandardNames(code));
  const missingIds = [...argumentsById.keys()].filter(id => !Object.hasOwn(catalog, id));
  if (missingIds.length) console.warn(`Warning: ${file} lacks ${missingIds.join(', ')}`);
  for (const [id, text] of Object.entries(catalog)) {
    try {
      checkTranslation(id, text, code);
    } catch (error) {
      problems.push(`${file} ${id}: ${error.message}`);
    }
  }
}

/** Generates a type such as `{time: MessageValue}` for every message with arguments or tags. */
function createArgumentTypes() {
  const entries = [...argumentsById]
    .filter(([, messageArguments]) => messageArguments.size > 0)
    .map(([id, messageArguments]) => {
      const types = [...messageArguments].map(([name, type]) => `${name}: ${type}`).join('; ');
      return `  '${id.slice(PREFIX.length)}': {${types}};\n`;
    });
  return `// Written by "npm run catalogs" from the English catalog.
import type {MessageTag, MessageValue} from 'react-intl';

export interface MessageArguments {
${entries.join('')}}
`;
}

if (shouldWrite) writeFileSync(TYPES, createArgumentTypes());
else if (readFileSync(TYPES, 'utf8') !== createArgumentTypes()) {
  problems.push(`${TYPES} is outdated. Run npm run catalogs`);
}

// The compiler checks the keys of `sharedMessages`. The keys found here are plain strings, which
// the compiler can't check.
const LOOKUPS =
  /<SafeFormattedMessage\b[^>]*?\bid="([^"]+)"|\btranslate\w*\(\{[^}]*?\bid: '([^']+)'/g;
const sources = readdirSync('src', {recursive: true}).filter(file =>
  /(?<!\.test)\.tsx?$/.test(file),
);
for (const file of sources) {
  for (const [, componentKey, callKey] of readFileSync(join('src', file), 'utf8').matchAll(
    LOOKUPS,
  )) {
    const key = componentKey ?? callKey;
    if (!argumentsById.has(PREFIX + key))
      problems.push(`src/${file}: the catalog has no text for ${key}`);
  }
}

for (const problem of problems) console.error(problem);
console.log(`${argumentsById.size} English texts, ${problems.length} problems with catalogs`);
process.exit(problems.length ? 1 : 0);
