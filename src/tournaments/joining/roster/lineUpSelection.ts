import type {LineUp} from '#/tournaments/data/subscriptions/types';
import {assignRole, fillMissingRoles, hasSameIds} from '../banner/members';

/** The position or role that the captain wants to fill in a line-up. */
export interface LineUpPosition {
  mode: 'player' | 'substitution' | 'coach' | 'captain';
  /** The user who currently has the position. */
  playerId?: string;
  /** Whether all users with the role are selected at once. */
  multipleSelect?: boolean;
}

export interface LineUpSelection extends LineUpPosition {
  lineUp: LineUp;
  selectedIds: string[];
  /** The maximum number of users in the role. */
  limit?: number;
}

const LIST_BY_MODE = {player: 'roster', substitution: 'substitutes', coach: 'coaches'} as const;

export function getInitialSelection(
  {mode, playerId, multipleSelect}: LineUpPosition,
  lineUp: LineUp,
): string[] {
  if (multipleSelect && mode !== 'captain') return lineUp[LIST_BY_MODE[mode]] ?? [];
  return playerId ? [playerId] : [];
}

/**
 * Whether a team member can be selected for the position or role that the captain wants to fill.
 */
export function canSelectPlayer(
  {mode, playerId: replacedId, multipleSelect, lineUp, selectedIds, limit}: LineUpSelection,
  candidateId: string,
): boolean {
  const {leader, roster, substitutes} = fillMissingRoles(lineUp);
  const hasRoom = !limit || selectedIds.length < limit || selectedIds.includes(candidateId);
  // If a single player is replaced, exclude users who are already in the same list. Otherwise, the
  // list would contain them twice.
  const fitsIntoList = (list: string[]) =>
    multipleSelect ? hasRoom : candidateId === replacedId || !list.includes(candidateId);
  switch (mode) {
    case 'player':
      return candidateId !== leader && fitsIntoList(roster);
    case 'substitution':
      return candidateId !== leader && !roster.includes(candidateId) && fitsIntoList(substitutes);
    case 'coach':
      return !roster.includes(candidateId) && !substitutes.includes(candidateId);
    case 'captain':
      return roster.includes(candidateId);
  }
}

export function canSaveLineUp(selection: LineUpSelection): boolean {
  const {mode, playerId, multipleSelect, lineUp, selectedIds, limit} = selection;
  const isChanged = !hasSameIds(selectedIds, getInitialSelection(selection, lineUp));
  if (mode === 'player' && multipleSelect) return selectedIds.length === limit;
  const isReplacingCaptain = mode === 'captain' || (playerId && playerId === lineUp.leader);
  // A team must always have a captain.
  if (isReplacingCaptain) return isChanged && selectedIds.length > 0;
  // A single player or substitute can always be saved, even if unchanged.
  return isChanged || (mode !== 'coach' && !multipleSelect);
}

/** Gives the selected users the position or role, and returns the new line-up. */
export function applySelection({
  mode,
  playerId: replacedId,
  multipleSelect,
  lineUp,
  selectedIds,
}: LineUpSelection): LineUp {
  const [firstSelectedId] = selectedIds;
  if (mode === 'captain')
    return {...assignRole(lineUp, 'roster', lineUp.roster ?? []), leader: firstSelectedId};
  const role = LIST_BY_MODE[mode];
  if (multipleSelect) return assignRole(lineUp, role, selectedIds);

  const currentIds = lineUp[role] ?? [];
  const newIds =
    replacedId && currentIds.includes(replacedId)
      ? currentIds.flatMap(id => (id === replacedId ? selectedIds : id))
      : [...currentIds, ...selectedIds];
  const isReplacingCaptain = mode === 'player' && replacedId === lineUp.leader;
  return {
    ...assignRole(lineUp, role, [...new Set(newIds)]),
    leader: isReplacingCaptain ? firstSelectedId : lineUp.leader,
  };
}

/** Selects all members if the team has exactly the required size, otherwise only the user. */
export const createInitialLineUp = (
  userId: string,
  memberIds: string[],
  teamSize: number,
): LineUp => ({
  leader: userId,
  roster: memberIds.length === teamSize ? memberIds : [userId],
  substitutes: [],
});
