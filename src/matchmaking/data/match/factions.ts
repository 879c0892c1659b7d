import {weakMapMemoize} from '@reduxjs/toolkit';
import type {
  Faction,
  FactionKey,
  Match,
  Member,
  Teams,
  VotedEntity,
  VotedType,
  Voting,
} from './types';

const hasMember = (members: readonly Member[] | null | undefined, userId: string): boolean =>
  Boolean(members?.some(({id}) => id === userId));

/** Whether the user plays in the faction or is one of its substitutes. */
export const isUserInFaction = (userId: string, faction: Faction): boolean =>
  hasMember(faction.roster, userId) || hasMember(faction.substitutes, userId);

/** Returns the key of the faction whose roster includes the user. Substitutes aren't considered. */
export function findFactionKeyForUser(
  teams?: Teams | null,
  userId?: string,
): FactionKey | undefined {
  if (!teams || !userId) return undefined;
  return Object.keys(teams).find(key => hasMember(teams[key]?.roster, userId));
}

/** Returns the factions in their original order, without null entries. */
export const getFactions = (teams?: Teams | null): Faction[] =>
  Object.values(teams ?? {}).filter(faction => faction !== null);

/** Whether a team has no opponent and therefore wins without playing. */
export const isBye = (teams: Teams): boolean => Object.values(teams).some(team => !team?.roster);

export const findMember = (faction: Faction | null | undefined, userId?: string) =>
  faction?.roster?.find(({id}) => id === userId);

/** Returns the faction that proposed the manual result. Its key comes first in `agrees`. */
export function getProposingTeam({teams, manualResult}: Match): Faction | undefined {
  const [proposer] = manualResult?.agrees ?? [];
  return proposer ? (teams?.[proposer] ?? undefined) : undefined;
}

/** Returns the faction that has to review the proposed manual result. */
export function getReviewingTeam({teams, manualResult}: Match): Faction | undefined {
  const [proposer] = manualResult?.agrees ?? [];
  if (!proposer) return undefined;
  return teams?.[proposer === 'faction1' ? 'faction2' : 'faction1'] ?? undefined;
}

/**
 * Returns the maps, locations and other options that were picked in the vote, grouped by type.
 * Skips picks that are missing from `entities`.
 */
export const getVotedEntitiesByType = weakMapMemoize((voting: Voting) => {
  const pickedByType: Record<string, VotedEntity[]> = {};
  for (const type of voting.voted_entity_types ?? []) {
    const {pick, entities} = (voting[type] as VotedType | null | undefined) ?? {};
    const pickedEntities = (pick ?? [])
      .map(guid => entities?.find(entity => entity.guid === guid))
      .filter(entity => entity !== undefined);
    if (pickedEntities.length) pickedByType[type] = pickedEntities;
  }
  return pickedByType;
});
