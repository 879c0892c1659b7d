// Prints how fast the most important parts of the app are, without checking any limits. Each file
// in `figures` measures one feature; `npm run bench -- shell` runs only figures/shell.ts.
import './browserTwins';
import '../tests/setupNode';
import {readdirSync} from 'node:fs';
import {join, parse} from 'node:path';
import type {Figures} from './measure';

const FOLDER = join(__dirname, 'figures');

const printRow = (name: string, title: string, figure: string) =>
  console.log(`| ${name.padEnd(14)} | ${title.padEnd(76)} | ${figure} |`);

/** Returns an error as text, so that the other measurements still run. */
async function runMeasurement(measure: Figures[string]): Promise<string> {
  try {
    return await measure();
  } catch (error) {
    process.exitCode = 1;
    return `FAILED: ${String(error).split('\n')[0]}`;
  }
}

async function main(): Promise<void> {
  const requestedNames = process.argv.slice(2);
  const allNames = readdirSync(FOLDER).map(file => parse(file).name);
  printRow('file', 'measurement', 'result');
  printRow('-'.repeat(14), '-'.repeat(76), '------');
  for (const name of requestedNames.length > 0 ? requestedNames : allNames) {
    const figures: Figures = require(join(FOLDER, name)).figures;
    for (const [title, measure] of Object.entries(figures)) {
      const [first = '', ...otherLines] = (await runMeasurement(measure)).split('\n');
      printRow(name, title, first);
      for (const line of otherLines) {
        const [what = '', ...figure] = line.split(': ');
        printRow(name, what, figure.join(': '));
      }
    }
  }
}

void main();
