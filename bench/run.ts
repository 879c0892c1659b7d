// Prints how fast the paths are that players feel; judges nothing. Each feature has a file in
// `figures`; `npm run bench -- shell` runs only that one.
import './browserTwins';
import '../tests/setupNode';
import {readdirSync} from 'node:fs';
import {join, parse} from 'node:path';
import type {Figures} from './measure';

const FOLDER = join(__dirname, 'figures');

async function main(): Promise<void> {
  const asked = process.argv.slice(2);
  const all = readdirSync(FOLDER).map(file => parse(file).name);
  for (const name of asked.length > 0 ? asked : all) {
    const figures: Figures = require(join(FOLDER, name)).figures;
    for (const [title, measure] of Object.entries(figures)) {
      console.log(`${name.padEnd(12)} ${title.padEnd(75)} ${await measure()}`);
    }
  }
}

void main();
