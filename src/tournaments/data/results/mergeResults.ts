import {isRecord} from '#/core/records';
import type {ChampionshipResults, Placement, PlacementGroup, StoredPlacement} from './types';

/** The groups of an answer or a message, as far as they make sense. */
function parseGroups(groups: unknown): PlacementGroup[] {
  return (Array.isArray(groups) ? (groups as PlacementGroup[]) : [])
    .filter(group => Number.isFinite(group?.bounds?.left) && Array.isArray(group.placements))
    .map(group => ({
      ...group,
      placements: group.placements.filter(placement => isRecord(placement)),
    }));
}

export const getPlacements = (groups: unknown): Placement[] =>
  parseGroups(groups).flatMap(group => group.placements);

/** The places of an answer, also those that make no sense: a page with fewer would be the last. */
export const getRawPlacements = (groups: unknown): (Placement | null | undefined)[] =>
  (Array.isArray(groups) ? (groups as (PlacementGroup | null)[]) : []).flatMap(group =>
    Array.isArray(group?.placements) ? group.placements : [],
  );

const isDecided = ({name}: Placement) => Boolean(name);
const getId = ({id}: Placement) => id;
const getPlacementNumber = ({placementId}: StoredPlacement) =>
  Number(placementId.split('_').at(-1));
const getGroupKey = ({bounds}: PlacementGroup) => `${bounds.left}_${bounds.right}`;

function mergePlacements(
  storedPlacements: readonly StoredPlacement[],
  group: PlacementGroup,
  isOutdated: boolean,
): StoredPlacement[] {
  const placeCount = group.bounds.right - group.bounds.left + 1;
  const newPlacements = new Map(
    group.placements.filter(isDecided).map(placement => [placement.id, placement]),
  );
  const undecided = group.placements.filter(placement => !isDecided(placement));
  // Who is missing from a group that is told whole has lost the place.
  const isCompleteGroup = !isOutdated && group.placements.length >= placeCount;

  const decidedPlacements = storedPlacements.filter(isDecided).flatMap(placement => {
    const newPlacement = newPlacements.get(placement.id);
    newPlacements.delete(placement.id);
    if (newPlacement) return {...newPlacement, placementId: placement.placementId};
    return isCompleteGroup ? [] : placement;
  });
  let nextNumber = Math.max(-1, ...storedPlacements.map(getPlacementNumber)) + 1;
  const addPlacementId = (placement: Placement) => ({
    ...placement,
    placementId: `${getGroupKey(group)}_${nextNumber++}`,
  });
  const freePlaceCount = isOutdated
    ? Math.max(0, placeCount - decidedPlacements.length)
    : newPlacements.size;
  decidedPlacements.push(
    ...[...newPlacements.values()].slice(0, freePlaceCount).map(addPlacementId),
  );

  // Undecided places can't be told apart: each newcomer takes one, and there are never more than fit.
  const openPlacements = [
    ...storedPlacements.filter(placement => !isDecided(placement)).slice(newPlacements.size),
    ...undecided.map(addPlacementId),
  ];
  return [
    ...decidedPlacements,
    ...openPlacements.slice(0, Math.max(0, placeCount - decidedPlacements.length)),
  ];
}

/**
 * Pages and pushes come in any order, and may correct each other: the latest word on a team holds.
 * An answer is late when a push has arrived since it was asked for: it only fills what is open.
 */
export function mergeResults(
  storedResults: ChampionshipResults | undefined,
  incoming: unknown,
  isOutdated = false,
): ChampionshipResults {
  const groups = new Map(storedResults?.map(group => [getGroupKey(group), group]));
  const groupKeyById = new Map<string | undefined, string>();
  const storedIds = new Set(
    isOutdated ? getPlacements(storedResults).filter(isDecided).map(getId) : [],
  );
  for (const {placements, ...groupFields} of parseGroups(incoming)) {
    const group = {
      ...groupFields,
      placements: placements.filter(placement => !storedIds.has(getId(placement))),
    };
    const key = getGroupKey(group);
    groups.set(key, {
      ...group,
      placements: mergePlacements(groups.get(key)?.placements ?? [], group, isOutdated),
    });
    for (const {id} of group.placements.filter(isDecided)) groupKeyById.set(id, key);
  }
  const decidedGroups = [...groups.values()].filter(group => group.placements.some(isDecided));
  // Places that were open one by one may be decided as a shared range.
  const isDecidedElsewhere = (group: PlacementGroup) =>
    decidedGroups.some(
      otherGroup =>
        otherGroup !== group &&
        otherGroup.bounds.left <= group.bounds.right &&
        group.bounds.left <= otherGroup.bounds.right,
    );
  return [...groups]
    .map(([key, group]) => {
      const placements = group.placements.filter(placement =>
        isDecided(placement)
          ? (groupKeyById.get(placement.id) ?? key) === key
          : !isDecidedElsewhere(group),
      );
      return placements.length === group.placements.length ? group : {...group, placements};
    })
    .filter(group => group.placements.length > 0)
    .sort((a, b) => a.bounds.left - b.bounds.left);
}
