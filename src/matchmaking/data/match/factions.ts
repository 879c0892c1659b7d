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

/** Whether the user plays in the faction, from the start or as a substitute. */
export const isUserInFaction = (userId: string, faction: Faction): boolean =>
  hasMember(faction.roster, userId) || hasMember(faction.substitutes, userId);

/** The key of the first faction whose roster holds the user. */
export function findFactionKeyForUser(
  teams?: Teams | null,
  userId?: string,
): FactionKey | undefined {
  if (!teams || !userId) return undefined;
  return Object.keys(teams).find(key => hasMember(teams[key]?.roster, userId));
}

/** The factions in their order, without empty places. */
export const getFactions = (teams?: Teams | null): Faction[] =>
  Object.values(teams ?? {}).filter(faction => faction !== null);

export const isBye = (teams: Teams): boolean => Object.values(teams).some(team => !team?.roster);

export const findMember = (faction: Faction | null | undefined, userId?: string) =>
  faction?.roster?.find(({id}) => id === userId);

/** The faction that has put a manual result up for review. */
export function getProposingTeam({teams, manualResult}: Match): Faction | undefined {
  const [proposer] = manualResult?.agrees ?? [];
  return proposer ? (teams?.[proposer] ?? undefined) : undefined;
}

/** The faction that is asked to agree to it. */
export function getReviewingTeam({teams, manualResult}: Match): Faction | undefined {
  const [proposer] = manualResult?.agrees ?? [];
  if (!proposer) return undefined;
  return teams?.[proposer === 'faction1' ? 'faction2' : 'faction1'] ?? undefined;
}

/** What the vote has picked, by type. A pick that the match doesn't describe is left out. */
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
