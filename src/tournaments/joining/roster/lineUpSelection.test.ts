/*
 * Checks the line-up selection rules against a fixed team of five members. Each table row runs a
 * position through the order the code expects: take the initial selection, ask who can be
 * selected, then swap in new ids, check that they can be saved and apply them. Two more tests
 * cover what the table does not: that no single replacement breaks the line-up, and that an absent
 * list can be filled.
 */
import type {LineUp} from '#/tournaments/data/subscriptions/types';
import {getLineUpPlayerIds} from '../banner/members';
import {
  applySelection,
  canSaveLineUp,
  canSelectPlayer,
  getInitialSelection,
  type LineUpPosition,
} from './lineUpSelection';

/** The leader (L), a player (P), a substitute (S), a coach (C) and a member without a role (X). */
const MEMBERS = [...'LPSCX'];
/**
 * X is in no list, so it shows how a member without a role is treated.
 */
const lineUp: LineUp = {leader: 'L', roster: ['L', 'P'], substitutes: ['S'], coaches: ['C']};

/**
 * Writes the leader and the three lists as one string, here "L|LP|S|C". An absent list and an
 * empty one both give an empty part.
 */
const formatLineUp = ({leader, roster, substitutes, coaches}: LineUp) =>
  [leader, ...[roster, substitutes, coaches].map(ids => ids?.join(''))].join('|');

/**
 * An undefined result means the selection must not be saved. In the first row, S replaces P: the
 * roster L, P becomes L, S, and S leaves the substitutes, giving "L|LS||C".
 */
const CASES: [LineUpPosition, selectableIds: string, newIds: string, result: string | undefined][] =
  [
    [{mode: 'player', playerId: 'P'}, 'PSCX', 'S', 'L|LS||C'],
    [{mode: 'player', playerId: 'P'}, 'PSCX', '', 'L|L|S|C'],
    [{mode: 'player', playerId: 'L'}, 'SCX', 'C', 'C|CP|S|'],
    [{mode: 'player', playerId: 'L'}, 'SCX', '', undefined],
    [{mode: 'player', multipleSelect: true}, 'P', 'LC', 'L|LC|S|'],
    [{mode: 'player', multipleSelect: true}, 'P', 'L', undefined],
    [{mode: 'player', multipleSelect: true}, 'P', 'LPX', undefined],
    [{mode: 'substitution', playerId: 'S'}, 'SCX', 'C', 'L|LP|C|'],
    [{mode: 'substitution', multipleSelect: true}, 'SCX', 'SX', 'L|LP|SX|C'],
    [{mode: 'substitution', multipleSelect: true}, 'SCX', 'S', undefined],
    [{mode: 'coach', playerId: 'C'}, 'CX', '', 'L|LP|S|'],
    [{mode: 'coach', playerId: 'C'}, 'CX', 'C', undefined],
    [{mode: 'captain', playerId: 'L'}, 'LP', 'P', 'P|LP|S|C'],
    [{mode: 'captain', playerId: 'L'}, 'LP', '', undefined],
  ];

test.each(CASES)(
  'the position %j can be filled with %s, and selecting "%s" saves %s',
  (position, selectableIds, newIds, result) => {
    const selectedIds = getInitialSelection(position, lineUp);
    // With a limit of 2, the full roster offers only P, who is already in it, while the single
    // substitute leaves room for C and X.
    const initialSelection = {...position, lineUp, limit: 2, selectedIds};
    expect(MEMBERS.filter(id => canSelectPlayer(initialSelection, id)).join('')).toBe(
      selectableIds,
    );
    const selection = {...initialSelection, selectedIds: [...newIds]};
    expect(canSaveLineUp(selection) ? formatLineUp(applySelection(selection)) : undefined).toBe(
      result,
    );
  },
);

test('never saves a line-up that contains a player twice or lacks the captain', () => {
  // Selecting several users replaces the whole list, so only the single positions are tried with
  // one id.
  for (const [position] of CASES.filter(([{multipleSelect}]) => !multipleSelect)) {
    for (const id of MEMBERS) {
      const selection = {...position, lineUp, limit: 2, selectedIds: [id]};
      // Combinations that the rules reject are skipped, because applying them promises nothing.
      if (!canSelectPlayer(selection, id) || !canSaveLineUp(selection)) continue;
      const next = applySelection(selection);
      expect(getLineUpPlayerIds(next)).toEqual([...new Set(getLineUpPlayerIds(next))]);
      expect(next.roster).toContain(next.leader);
    }
  }
});

test('adds a substitute to a line-up without a list of substitutes', () => {
  // The line-up has no substitutes key at all, unlike the empty lists elsewhere.
  const selection = {
    mode: 'substitution',
    multipleSelect: true,
    lineUp: {leader: 'L', roster: ['L']},
    selectedIds: ['X'],
  } satisfies Parameters<typeof applySelection>[0];
  expect(applySelection(selection).substitutes).toEqual(['X']);
});
