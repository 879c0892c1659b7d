/*
 * Stores the outlines of screens in one text file per area and compares new outlines with them.
 * Both platforms share a file: common lines are unmarked, and the others start with a platform
 * mark. Checking selects the current platform's lines, while updating merges them with the other
 * platform's lines and rewrites the whole file.
 */
import {existsSync, readFileSync, writeFileSync} from 'node:fs';
import {join} from 'node:path';
import {isDeepStrictEqual} from 'node:util';
import {DIFF_DELETE, DIFF_EQUAL, diff, diffLinesRaw} from 'jest-diff';
import {Platform} from 'react-native';
import {getAllVisits, type Visit} from '../visit';

/** Matches the mark of a line that only one platform shows, such as "[ios] ". */
const PLATFORM_MARK = /^\[(android|ios)\] /;

const getPath = (area: string) => join(__dirname, 'outlines', `${area}.txt`);

/** Returns a title for each of an area's visits, such as "Hub" and "Hub 2". */
function getTitles(area: string): Map<Visit, string> {
  const counts: Record<string, number> = {};
  const visits = getAllVisits().filter(([, , visitArea]) => visitArea === area);
  return new Map(
    visits.map(([route, visit]) => {
      // Numbers follow the order of the visits, so inserting a visit before others of the same
      // route shifts their titles.
      const count = (counts[route] ?? 0) + 1;
      counts[route] = count;
      return [visit, count === 1 ? route : `${route} ${count}`];
    }),
  );
}

/** Returns the committed lines of each outline in an area, by title. */
function readOutlines(area: string): Map<string, string[]> {
  const path = getPath(area);
  // Each section starts with "=== " and its title. `slice(1)` drops the text before the first
  // heading, which is empty in files written here.
  const sections = existsSync(path) ? readFileSync(path, 'utf8').split(/^=== /m).slice(1) : [];
  return new Map(
    sections.map(section => {
      const [title = '', ...lines] = section.trimEnd().split('\n');
      return [title, lines];
    }),
  );
}

/**
 * Keeps unmarked lines and those of the given platform. For example, "[ios] Back" becomes "Back"
 * on iOS and disappears on Android.
 */
const selectLines = (lines: string[], platform: string): string[] =>
  lines
    .filter(line => [undefined, platform].includes(PLATFORM_MARK.exec(line)?.[1]))
    .map(line => line.replace(PLATFORM_MARK, ''));

/**
 * Deleted lines exist only in the first list. With `A, B` on Android and `A, C` on iOS, the result
 * is `A`, `[android] B`, `[ios] C`.
 */
const mergePlatforms = (android: string[], ios: string[]): string[] =>
  diffLinesRaw(android, ios).map(({0: kind, 1: line}) => {
    if (kind === DIFF_EQUAL) return line;
    return `[${kind === DIFF_DELETE ? 'android' : 'ios'}] ${line}`;
  });

/**
 * Compares an outline with the committed one. `npm run outlines` replaces the committed outline
 * instead.
 */
export function checkOutline(area: string, visit: Visit, outline: string[]): void {
  const titles = getTitles(area);
  const title = titles.get(visit) ?? '';
  const outlines = readOutlines(area);
  const committed = outlines.get(title);
  const expected = selectLines(committed ?? [], Platform.OS);
  if (!process.env.UPDATE_OUTLINES) {
    if (isDeepStrictEqual(expected, outline)) return;
    const changes = diff(expected.join('\n'), outline.join('\n'), {
      aAnnotation: 'Committed',
      bAnnotation: 'Now',
      contextLines: 3,
      expand: false,
    });
    // The title "Hub 2" gives "Hub", so the suggested command updates all visits of that route.
    const [route] = title.split(' ');
    throw new Error(
      `The screen "${title}" differs from tests/phones/outlines/${area}.txt:\n\n${changes}\n\n` +
        `If this is intended, run: npm run outlines -- -t ${route}`,
    );
  }
  // Without a committed outline, the other platform's entry is undefined and defaults to the
  // current outline, so no line gets a mark.
  const [android = outline, ios = outline] = ['android', 'ios'].map(platform =>
    platform === Platform.OS ? outline : committed && selectLines(committed, platform),
  );
  outlines.set(title, mergePlatforms(android, ios));
  // Writes sections in the order of the visits. Sections whose title no longer belongs to a visit
  // are dropped.
  const sections = [...titles.values()].flatMap(sectionTitle => {
    const lines = outlines.get(sectionTitle);
    return lines ? [[`=== ${sectionTitle}`, ...lines, ''].join('\n')] : [];
  });
  writeFileSync(getPath(area), sections.join('\n'));
}
