import {isRecord} from '#/core/records';
import type {ChampionshipResults, Placement, PlacementGroup, StoredPlacement} from './types';

/** Returns the groups of a response or event without invalid entries. */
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

/**
 * Keeps invalid placements. Otherwise, the page would be shorter than its limit and count as the
 * last page.
 */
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
  // If the group is complete, participants who are missing from it have lost their place.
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

  // Undecided placements are interchangeable. Each new participant replaces one, and the rest is
  // limited to the free places.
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
 * Merges results from pages and events, which can arrive in any order. The latest message about a
 * participant wins. If an event has arrived since the request, the response is outdated and only
 * fills undecided places.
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
  // Places that were undecided individually may later be decided as a range, such as 3 to 4.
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
