import type {LineUp} from '#/tournaments/data/subscriptions/types';
import {assignRole, fillMissingRoles, sameIds} from '../banner/members';

/** Which place of a line-up is being filled. */
export interface LineUpPosition {
  mode: 'player' | 'substitution' | 'coach' | 'captain';
  /** Who has it now. */
  playerId?: string;
  /** The whole list is chosen at once. */
  multipleSelect?: boolean;
}

export interface Picking extends LineUpPosition {
  lineUp: LineUp;
  chosen: string[];
  /** How many the list takes. */
  limit?: number;
}

const LISTS = {player: 'roster', substitution: 'substitutes', coach: 'coaches'} as const;

export function getInitialSelection(
  {mode, playerId, multipleSelect}: LineUpPosition,
  lineUp: LineUp,
): string[] {
  if (multipleSelect && mode !== 'captain') return lineUp[LISTS[mode]] ?? [];
  return playerId ? [playerId] : [];
}

export function canPick(
  {mode, playerId, multipleSelect, lineUp, chosen, limit}: Picking,
  id: string,
): boolean {
  const {leader, roster, substitutes} = fillMissingRoles(lineUp);
  const hasRoom = !limit || chosen.length < limit || chosen.includes(id);
  // In one place only, or they would stand on the list twice.
  const isFree = (list: string[]) =>
    multipleSelect ? hasRoom : id === playerId || !list.includes(id);
  switch (mode) {
    case 'player':
      return id !== leader && isFree(roster);
    case 'substitution':
      return id !== leader && !roster.includes(id) && isFree(substitutes);
    case 'coach':
      return !roster.includes(id) && !substitutes.includes(id);
    case 'captain':
      return roster.includes(id);
  }
}

export function canSaveLineUp(picking: Picking): boolean {
  const {mode, playerId, multipleSelect, lineUp, chosen, limit} = picking;
  const isChanged = !sameIds(chosen, getInitialSelection(picking, lineUp));
  if (mode === 'player' && multipleSelect) return limit !== undefined && chosen.length >= limit;
  // A team is never left without a captain.
  if (mode === 'captain' || (playerId && playerId === lineUp.leader))
    return isChanged && chosen.length > 0;
  return isChanged || (mode !== 'coach' && !multipleSelect);
}

/** The line-up with the choice made. */
export function applyChoice({mode, playerId, multipleSelect, lineUp, chosen}: Picking): LineUp {
  const [first] = chosen;
  if (mode === 'captain')
    return {...assignRole(lineUp, 'roster', lineUp.roster ?? []), leader: first};
  const list = lineUp[LISTS[mode]] ?? [];
  if (multipleSelect) return assignRole(lineUp, LISTS[mode], chosen);
  const ids =
    playerId && list.includes(playerId)
      ? list.flatMap(id => (id === playerId ? chosen : id))
      : [...list, ...chosen];
  const leader = mode === 'player' && playerId === lineUp.leader ? first : lineUp.leader;
  return {...assignRole(lineUp, LISTS[mode], [...new Set(ids)]), leader};
}

/** A team that is just large enough plays as it is; in any other the user begins alone. */
export const firstLineUp = (userId: string, memberIds: string[], teamSize: number): LineUp => ({
  leader: userId,
  roster: memberIds.length === teamSize ? memberIds : [userId],
  substitutes: [],
});
