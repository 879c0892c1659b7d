// Checks that the generated encoders of tracking events match their schemas. With --write, the
// script generates the encoders.
import {existsSync, mkdirSync, readdirSync, readFileSync, writeFileSync} from 'node:fs';
import {join} from 'node:path';
import {compileRaw} from 'pbf/compile';
import {resolve} from 'pbf/resolve';

const FOLDER = 'src/analytics/schema';
const shouldWrite = process.argv.includes('--write');
const outdatedFiles = [];

function updateOrCheck(file, code) {
  if (shouldWrite) writeFileSync(file, code);
  else if (!existsSync(file) || readFileSync(file, 'utf8') !== code) outdatedFiles.push(file);
}

const schemas = readdirSync(FOLDER).filter(file => file.endsWith('.proto'));
mkdirSync(join(FOLDER, 'generated'), {recursive: true});
for (const name of schemas) {
  const schema = resolve(join(FOLDER, name), {paths: [FOLDER]});
  const target = join(FOLDER, 'generated', name.replace(/\.proto$/, ''));
  // The app never reads events, so generate no decoders.
  updateOrCheck(`${target}.js`, compileRaw(schema, {noRead: true}));
  updateOrCheck(`${target}.d.ts`, compileRaw(schema, {noRead: true, dts: true}));
}

for (const file of outdatedFiles) console.error(`${file} is outdated. Run npm run schema`);
console.log(`${schemas.length} event schemas, ${outdatedFiles.length} outdated files`);
process.exit(outdatedFiles.length ? 1 : 0);
