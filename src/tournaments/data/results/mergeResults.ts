import {isRecord} from '#/core/records';
import type {ChampionshipResults, Placement, PlacementGroup, StoredPlacement} from './types';

/** Returns the groups from a response or event, and leaves out invalid entries. */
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
 * Returns all placements of a page, even invalid ones. Otherwise, the page would seem shorter than
 * its limit and count as the last page.
 */
export const getRawPlacements = (groups: unknown): (Placement | null | undefined)[] =>
  (Array.isArray(groups) ? (groups as (PlacementGroup | null)[]) : []).flatMap(group =>
    Array.isArray(group?.placements) ? group.placements : [],
  );

const isDecided = ({name}: Placement) => Boolean(name);
const isUndecided = (placement: Placement) => !isDecided(placement);
const getId = ({id}: Placement) => id;
const getPlacementNumber = ({placementId}: StoredPlacement) =>
  Number(placementId.split('_').at(-1));
const getGroupKey = ({bounds}: PlacementGroup) => `${bounds.left}_${bounds.right}`;
const hasOverlap = (a: PlacementGroup['bounds'], b: PlacementGroup['bounds']) =>
  a.left <= b.right && b.left <= a.right;

/**
 * Merges a group from a response or event into the stored placements of that group. A group covers
 * a range of places, for example 3 to 4. An undecided placement has no participant yet.
 */
function mergePlacements(
  storedPlacements: readonly StoredPlacement[],
  group: PlacementGroup,
  isOutdated: boolean,
): StoredPlacement[] {
  const placeCount = group.bounds.right - group.bounds.left + 1;
  const storedParticipants = storedPlacements.filter(isDecided);
  const storedIds = new Set(storedParticipants.map(getId));
  const updatesById = new Map(
    group.placements.filter(isDecided).map(placement => [placement.id, placement]),
  );
  // If the response or event contains the complete group, stored participants who are missing from
  // it have lost their place.
  const isCompleteGroup = !isOutdated && group.placements.length >= placeCount;
  const remainingParticipants = storedParticipants
    .filter(({id}) => updatesById.has(id) || !isCompleteGroup)
    .map(placement => {
      const update = updatesById.get(placement.id);
      // Keep the object of an unchanged placement, because its row in the list is memoized by it.
      return update ? {...update, placementId: placement.placementId} : placement;
    });

  const newParticipants = [...updatesById.values()].filter(({id}) => !storedIds.has(id));
  const freePlaceCount = Math.max(0, placeCount - remainingParticipants.length);
  const addedPlacements = [
    ...(isOutdated ? newParticipants.slice(0, freePlaceCount) : newParticipants),
    ...group.placements.filter(isUndecided),
  ];
  const nextPlacementNumber = Math.max(-1, ...storedPlacements.map(getPlacementNumber)) + 1;
  const addedWithIds = addedPlacements.map((placement, i) => ({
    ...placement,
    placementId: `${getGroupKey(group)}_${nextPlacementNumber + i}`,
  }));

  const participants = [...remainingParticipants, ...addedWithIds.filter(isDecided)];
  // Each new participant replaces an undecided placement. Keep only as many undecided placements as
  // there are free places.
  const undecidedPlacements = [
    ...storedPlacements.filter(isUndecided).slice(newParticipants.length),
    ...addedWithIds.filter(isUndecided),
  ].slice(0, Math.max(0, placeCount - participants.length));
  return [...participants, ...undecidedPlacements];
}

/**
 * Removes participants from groups that they have left. Also removes undecided placements if
 * another group has decided their places. For example, the group for place 3 becomes obsolete when
 * the places 3 to 4 are shared.
 */
function removeObsoletePlacements(
  groups: ChampionshipResults,
  latestGroupKeyById: Map<string | undefined, string>,
): ChampionshipResults {
  const decidedGroups = groups.filter(group => group.placements.some(isDecided));
  return groups.map(group => {
    const key = getGroupKey(group);
    const isDecidedElsewhere = decidedGroups.some(
      otherGroup => otherGroup !== group && hasOverlap(otherGroup.bounds, group.bounds),
    );
    const placements = group.placements.filter(placement =>
      isDecided(placement)
        ? (latestGroupKeyById.get(placement.id) ?? key) === key
        : !isDecidedElsewhere,
    );
    return placements.length === group.placements.length ? group : {...group, placements};
  });
}

/**
 * Merges results from pages and events, which can arrive in any order. The latest data about a
 * participant wins. `isOutdated` marks a response that is older than the last event. Such a
 * response only fills undecided places.
 */
export function mergeResults(
  storedResults: ChampionshipResults | undefined,
  incoming: unknown,
  isOutdated = false,
): ChampionshipResults {
  const groups = new Map(storedResults?.map(group => [getGroupKey(group), group]));
  const latestGroupKeyById = new Map<string | undefined, string>();
  const storedIds = new Set(getPlacements(storedResults).filter(isDecided).map(getId));
  for (const group of parseGroups(incoming)) {
    const key = getGroupKey(group);
    // An outdated response must not move participants to another place.
    const placements = isOutdated
      ? group.placements.filter(({id}) => !storedIds.has(id))
      : group.placements;
    groups.set(key, {
      ...group,
      placements: mergePlacements(
        groups.get(key)?.placements ?? [],
        {...group, placements},
        isOutdated,
      ),
    });
    for (const {id} of placements.filter(isDecided)) latestGroupKeyById.set(id, key);
  }
  return removeObsoletePlacements([...groups.values()], latestGroupKeyById)
    .filter(group => group.placements.length > 0)
    .sort((a, b) => a.bounds.left - b.bounds.left);
}
