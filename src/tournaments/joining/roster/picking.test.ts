/*
 * Runs the picking rules over one small team. A table drives each place from its initial
 * selection, through who may be picked, to the saved line-up written as a string. A loop then
 * tries each member in the single places, and a last test fills a list that does not exist yet.
 */
import type {LineUp} from '#/tournaments/data/subscriptions/types';
import {playersOf} from '../banner/members';
import {
  applyChoice,
  canPick,
  canSaveLineUp,
  getInitialSelection,
  type LineUpPosition,
} from './picking';

/** The captain, a player, a substitute, the coach, and somebody without a role. */
const MEMBERS = [...'LPSCX'];
/**
 * L leads and is on the roster too, so replacing L has to change both.
 */
const lineUp: LineUp = {leader: 'L', roster: ['L', 'P'], substitutes: ['S'], coaches: ['C']};

/**
 * Joins the parts with bars, so the untouched team reads "L|LP|S|C".
 */
const written = ({leader, roster, substitutes, coaches}: LineUp) =>
  [leader, ...[roster, substitutes, coaches].map(ids => ids?.join(''))].join('|');

/**
 * Undefined stands for a choice that cannot be saved. When C replaces L, the roster L, P becomes
 * C, P, the leader becomes C and the coaches end up empty: "C|CP|S|".
 */
const CASES: [LineUpPosition, pickable: string, chosen: string, result: string | undefined][] = [
  [{mode: 'player', playerId: 'P'}, 'PSCX', 'S', 'L|LS||C'],
  [{mode: 'player', playerId: 'P'}, 'PSCX', '', 'L|L|S|C'],
  [{mode: 'player', playerId: 'L'}, 'SCX', 'C', 'C|CP|S|'],
  [{mode: 'player', playerId: 'L'}, 'SCX', '', undefined],
  [{mode: 'player', multipleSelect: true}, 'P', 'LC', 'L|LC|S|'],
  [{mode: 'player', multipleSelect: true}, 'P', 'L', undefined],
  [{mode: 'substitution', playerId: 'S'}, 'SCX', 'C', 'L|LP|C|'],
  [{mode: 'substitution', multipleSelect: true}, 'SCX', 'SX', 'L|LP|SX|C'],
  [{mode: 'substitution', multipleSelect: true}, 'SCX', 'S', undefined],
  [{mode: 'coach', playerId: 'C'}, 'CX', '', 'L|LP|S|'],
  [{mode: 'coach', playerId: 'C'}, 'CX', 'C', undefined],
  [{mode: 'captain', playerId: 'L'}, 'LP', 'P', 'P|LP|S|C'],
  [{mode: 'captain', playerId: 'L'}, 'LP', '', undefined],
];

test.each(CASES)('%j offers %s, and "%s" makes %s', (place, pickable, chosen, result) => {
  // Who can be picked depends on what is already chosen, so this is checked before the new choice
  // is put in. The limit of 2 counts only when the whole list is chosen.
  const opened = {...place, lineUp, limit: 2, chosen: getInitialSelection(place, lineUp)};
  expect(MEMBERS.filter(id => canPick(opened, id)).join('')).toBe(pickable);
  const picked = {...opened, chosen: [...chosen]};
  expect(canSaveLineUp(picked) ? written(applyChoice(picked)) : undefined).toBe(result);
});

test('no single choice that can be saved lists somebody twice or leaves the captain out', () => {
  for (const [place] of CASES.filter(([{multipleSelect}]) => !multipleSelect)) {
    for (const id of MEMBERS) {
      const picking = {...place, lineUp, limit: 2, chosen: [id]};
      // Only choices that pass both checks have to keep the line-up valid.
      if (!canPick(picking, id) || !canSaveLineUp(picking)) continue;
      const next = applyChoice(picking);
      expect(playersOf(next)).toEqual([...new Set(playersOf(next))]);
      // The captain must also play, so a new leader has to appear on the roster.
      expect(next.roster).toContain(next.leader);
    }
  }
});

test('a team that has never had substitutes can be given one', () => {
  const picking = {
    mode: 'substitution',
    multipleSelect: true,
    lineUp: {leader: 'L', roster: ['L']},
    chosen: ['X'],
  } satisfies Parameters<typeof applyChoice>[0];
  expect(applyChoice(picking).substitutes).toEqual(['X']);
});
