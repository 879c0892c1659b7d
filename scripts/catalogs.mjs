// Checks the message catalogs, and keeps the types of their placeholders: whoever forgets a value
// of a text hears it from the compiler. With --write it puts in order what it can.
import {readdirSync, readFileSync, writeFileSync} from 'node:fs';
import {join} from 'node:path';
import {parse, TYPE} from '@formatjs/icu-messageformat-parser';

const PREFIX = 'packages.intl.';
const TYPES = 'src/l10n/generated/messageArguments.ts';
const LOCALES = 'src/l10n/generated/localesWithTexts.ts';
const isWriting = process.argv.includes('--write');
const problems = [];

/** What a text needs from whoever formats it: its arguments and tags, each with its type. */
function argumentsOf(text) {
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
        throw new Error(`{${element.value}} asks for a format; texts get their numbers formatted`);
      }
      for (const {value} of Object.values(element.options ?? {})) visit(value);
      visit(element.children ?? []);
    }
  };
  visit(parse(text));
  return found;
}

const sorted = object =>
  Object.fromEntries(Object.entries(object).sort(([a], [b]) => (a < b ? -1 : 1)));

function readCatalog(file) {
  const path = join('catalogs', file);
  const source = readFileSync(path, 'utf8');
  const catalog = JSON.parse(source);
  const ids = [...source.matchAll(/^\s*"([^"]+)":/gm)].map(([, id]) => id);
  for (const id of ids) {
    if (!/^packages\.intl\.[\w-]+$/.test(id)) problems.push(`${path}: ${id} is no message id`);
  }
  if (ids.length !== Object.keys(catalog).length)
    problems.push(`${path}: an id stands there twice`);
  const inOrder = `${JSON.stringify(sorted(catalog), null, 2)}\n`;
  if (source !== inOrder) {
    if (isWriting) writeFileSync(path, inOrder);
    else problems.push(`${path} is out of order: npm run catalogs`);
  }
  return catalog;
}

const english = readCatalog('en.json');
const needs = new Map();
for (const [id, text] of Object.entries(english)) {
  try {
    needs.set(id, argumentsOf(text));
    if (text.trim() !== text || text === '')
      throw new Error('it is empty, or has blanks around it');
  } catch (error) {
    problems.push(`en ${id}: ${error.message}`);
  }
}

const withTexts = new Set(['en']);
for (const file of readdirSync('catalogs').filter(name => name !== 'en.json')) {
  for (const [id, text] of Object.entries(readCatalog(file)).filter(([, text]) => text)) {
    withTexts.add(file.replace('.json', ''));
    try {
      const given = needs.get(id);
      if (!given) throw new Error('the English catalog lacks it');
      const unknown = [...argumentsOf(text).keys()].filter(name => !given.has(name));
      if (unknown.length) throw new Error(`nobody gives it ${unknown.join(', ')}`);
    } catch (error) {
      problems.push(`${file} ${id}: ${error.message}`);
    }
  }
}

/** `{time: MessageValue}` for every text that has placeholders or tags. */
function typesOfArguments() {
  const entries = [...needs]
    .filter(([, given]) => given.size > 0)
    .map(([id, given]) => {
      const types = [...given].map(([name, type]) => `${name}: ${type}`).join('; ');
      return `  '${id.slice(PREFIX.length)}': {${types}};\n`;
    });
  return `// Written by "npm run catalogs" from the English catalog.
import type {MessageTag, MessageValue} from 'react-intl';

export interface MessageArguments {
${entries.join('')}}
`;
}

const locales = `// Written by "npm run catalogs", so that the app knows this without loading a catalog.
export const LOCALES_WITH_TEXTS: readonly string[] = ${JSON.stringify([...withTexts].sort())};
`;

for (const [file, source] of [
  [TYPES, typesOfArguments()],
  [LOCALES, locales],
]) {
  if (isWriting) writeFileSync(file, source);
  else if (readFileSync(file, 'utf8') !== source) {
    problems.push(`${file} doesn't fit the catalogs: npm run catalogs`);
  }
}

// The compiler knows the keys that code takes from `sharedMessages`. Those that go through the safe
// lookup are plain texts.
const LOOKUPS =
  /<SafeFormattedMessage\b[^>]*?\bid="([^"]+)"|\btranslate\w*\(\{[^}]*?\bid: '([^']+)'/g;
const sources = readdirSync('src', {recursive: true}).filter(file =>
  /(?<!\.test)\.tsx?$/.test(file),
);
for (const file of sources) {
  for (const [, inView, inCall] of readFileSync(join('src', file), 'utf8').matchAll(LOOKUPS)) {
    const key = inView ?? inCall;
    if (!needs.has(PREFIX + key)) problems.push(`src/${file}: the catalog has no text for ${key}`);
  }
}

for (const problem of problems) console.error(problem);
console.log(`${needs.size} English texts, ${problems.length} problems with catalogs`);
process.exit(problems.length ? 1 : 0);
