/*
 * Checks how `mergeResults` combines pages, events and outdated responses into one list sorted by
 * place. The table cases write messages as short strings, merge them one after another into the
 * previous result, and compare the outcome as a string. Two more tests pass objects directly, to
 * cover invalid input and object identity.
 */
import {mergeResults} from './mergeResults';
import type {ChampionshipResults} from './types';

/**
 * Merges messages like "3-4:AB", where A and B share the places 3 to 4. "?" is an undecided place,
 * and "~" marks an outdated response.
 */
function merge(...messages: string[]): string {
  const results = messages.reduce<ChampionshipResults | undefined>((storedResults, message) => {
    // For "5-8:AB??", this gives the bounds 5 and 8 and four placements. The "?" placements get
    // `name: null`, which is what makes them undecided.
    const groups = [...message.matchAll(/(\d+)-(\d+):(\S*)/g)].map(([, left, right, ids = '']) => ({
      bounds: {left: Number(left), right: Number(right)},
      placements: [...ids].map(id => ({id, name: id === '?' ? null : id})),
    }));
    // The pattern above skips the "~", so the marker only affects `isOutdated`.
    return mergeResults(storedResults, groups, message.startsWith('~'));
  }, undefined);
  // Prints each ID with the last part of its `placementId`, so `3_4_2` for C becomes "C2". This
  // number shows whether a placement was kept or added later.
  return (results ?? [])
    .map(
      ({bounds, placements}) =>
        `${bounds.left}:${placements.map(({id, placementId}) => id + (placementId.split('_')[2] ?? '')).join('')}`,
    )
    .join(' ');
}

// Each row has a title, the messages and the expected text. In the replayed final, "1-1:?" covers
// its single place completely, so A is dropped. The new "?" gets the number 1, because A had 0.
test.each([
  ['a group can span several pages', ['5-8:E', '5-8:CD'], '5:E0C1D2'],
  ['a repeated page changes nothing', ['1-1:? 5-8:AB??', '1-1:? 5-8:AB??'], '1:?0 5:A0B1?2?3'],
  ['overlapping pages keep all participants', ['5-8:AB', '5-8:AC', '5-8:D'], '5:A0B1C2D3'],
  ['groups are sorted by place', ['5-8:EFGH', '1-1:A', '2-2:B'], '1:A0 2:B0 5:E0F1G2H3'],
  ['a participant replaces an undecided placement', ['3-4:??', '3-4:C'], '3:C2?1'],
  [
    'a decided range replaces undecided single places',
    ['2-2:? 3-3:? 4-4:?', '3-4:CD'],
    '2:?0 3:C0D1',
  ],
  ['an outdated response doesn’t make a place undecided', ['1-1:A', '~1-1:?'], '1:A0'],
  ['a replayed final makes its places undecided', ['1-1:A 2-2:B', '1-1:? 2-2:?'], '1:?1 2:?1'],
  ['two participants can swap places', ['1-1:A 2-2:B', '1-1:B 2-2:A'], '1:B1 2:A1'],
  ['another participant replaces a disqualified winner', ['1-1:A 2-2:B', '1-1:C'], '1:C1 2:B0'],
  ['an outdated response doesn’t replace a winner', ['1-1:C', '~1-1:A'], '1:C0'],
  [
    'an outdated response doesn’t swap participants',
    ['1-1:C 2-2:A', '~1-1:A 2-2:C 3-3:D'],
    '1:C0 2:A0 3:D0',
  ],
  ['a participant who moves up leaves the previous group', ['2-2:B 3-4:CD', '2-2:C'], '2:C1 3:D1'],
])('%s', (_, messages, expected) => expect(merge(...messages)).toBe(expected));

test('ignores invalid groups and placements', () => {
  // The `null` placement is removed before numbering, so A gets the number 0 and not 1.
  const good = {bounds: {left: 1, right: 1}, placements: [null, {id: 'A', name: 'A'}]};
  expect(mergeResults(undefined, [null, {}, {bounds: {left: 2}, placements: 7}, good])).toEqual([
    {bounds: good.bounds, placements: [{id: 'A', name: 'A', placementId: '1_1_0'}]},
  ]);
  // Without stored or incoming results, the outcome is an empty list and not `undefined`.
  expect(mergeResults(undefined, undefined)).toEqual([]);
});

test('keeps the objects of unchanged placements, so that their rows don’t render again', () => {
  const createPage = (id: string) => [{bounds: {left: 5, right: 8}, placements: [{id, name: id}]}];
  const firstPage = mergeResults(undefined, createPage('A'));
  const bothPages = mergeResults(firstPage, createPage('B'));
  expect(bothPages[0]?.placements).toHaveLength(2);
  // `toBe` compares identity, whereas `toEqual` would also accept a copy. B's page has one
  // placement for four places, so it isn't a complete group and A stays.
  expect(bothPages[0]?.placements[0]).toBe(firstPage[0]?.placements[0]);
});
