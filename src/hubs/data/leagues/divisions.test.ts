/*
 * Checks that `DivisionType` and the league images keep up with the list of division names below.
 */
import {leagueImages} from '#/ui/media/rankImages';
import {DivisionType} from './types';

/** The names that the platform sends. */
const DIVISIONS = [
  ...['bronze', 'silver', 'gold', 'diamond', 'master'],
  ...['unremarkable', 'notably_dangerous', 'face_melting', 'server_clearing', 'tarvos_own'],
  'hales_own',
];

test('has an image for each division that the platform sends', () => {
  // The sets must match exactly, whereas `leagueImages` may contain additional keys.
  expect(new Set<string>(Object.values(DivisionType))).toEqual(new Set(DIVISIONS));
  expect(Object.keys(leagueImages)).toEqual(expect.arrayContaining([...DIVISIONS, 'unranked']));
});
