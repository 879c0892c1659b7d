import {isRecord} from '#/core/records';
import type {ChampionshipResults, Placement, PlacementGroup, StoredPlacement} from './types';

/** The groups of an answer or a message, as far as they make sense. */
function readGroups(groups: unknown): PlacementGroup[] {
  return (Array.isArray(groups) ? (groups as PlacementGroup[]) : [])
    .filter(group => Number.isFinite(group?.bounds?.left) && Array.isArray(group.placements))
    .map(group => ({
      ...group,
      placements: group.placements.filter(placement => isRecord(placement)),
    }));
}

export const placementsOf = (groups: unknown): Placement[] =>
  readGroups(groups).flatMap(group => group.placements);

/** The places of an answer, also those that make no sense: a page with fewer would be the last. */
export const listPlaces = (groups: unknown): (Placement | null | undefined)[] =>
  (Array.isArray(groups) ? (groups as (PlacementGroup | null)[]) : []).flatMap(group =>
    Array.isArray(group?.placements) ? group.placements : [],
  );

const isDecided = ({name}: Placement) => Boolean(name);
const idOf = ({id}: Placement) => id;
const numberOf = ({placementId}: StoredPlacement) => Number(placementId.split('_').at(-1));
const keyOf = ({bounds}: PlacementGroup) => `${bounds.left}_${bounds.right}`;

function mergePlacements(
  held: readonly StoredPlacement[],
  group: PlacementGroup,
  isLate: boolean,
): StoredPlacement[] {
  const places = group.bounds.right - group.bounds.left + 1;
  const arrived = new Map(
    group.placements.filter(isDecided).map(placement => [placement.id, placement]),
  );
  const undecided = group.placements.filter(placement => !isDecided(placement));
  // Who is missing from a group that is told whole has lost the place.
  const isWhole = !isLate && group.placements.length >= places;

  const decided = held.filter(isDecided).flatMap(placement => {
    const newer = arrived.get(placement.id);
    arrived.delete(placement.id);
    if (newer) return {...newer, placementId: placement.placementId};
    return isWhole ? [] : placement;
  });
  let next = Math.max(-1, ...held.map(numberOf)) + 1;
  const numbered = (placement: Placement) => ({
    ...placement,
    placementId: `${keyOf(group)}_${next++}`,
  });
  const room = isLate ? Math.max(0, places - decided.length) : arrived.size;
  decided.push(...[...arrived.values()].slice(0, room).map(numbered));

  // Undecided places can't be told apart: each newcomer takes one, and there are never more than fit.
  const open = [
    ...held.filter(placement => !isDecided(placement)).slice(arrived.size),
    ...undecided.map(numbered),
  ];
  return [...decided, ...open.slice(0, Math.max(0, places - decided.length))];
}

/**
 * Pages and pushes come in any order, and may correct each other: the latest word on a team holds.
 * An answer is late when a push has arrived since it was asked for: it only fills what is open.
 */
export function mergeResults(
  held: ChampionshipResults | undefined,
  incoming: unknown,
  isLate = false,
): ChampionshipResults {
  const groups = new Map(held?.map(group => [keyOf(group), group]));
  const groupOfId = new Map<string | undefined, string>();
  const placed = new Set(isLate ? placementsOf(held).filter(isDecided).map(idOf) : []);
  for (const {placements, ...rest} of readGroups(incoming)) {
    const group = {
      ...rest,
      placements: placements.filter(placement => !placed.has(idOf(placement))),
    };
    const key = keyOf(group);
    groups.set(key, {
      ...group,
      placements: mergePlacements(groups.get(key)?.placements ?? [], group, isLate),
    });
    for (const {id} of group.placements.filter(isDecided)) groupOfId.set(id, key);
  }
  const decided = [...groups.values()].filter(group => group.placements.some(isDecided));
  // Places that were open one by one may be decided as a shared range.
  const isDecidedElsewhere = (group: PlacementGroup) =>
    decided.some(
      other =>
        other !== group &&
        other.bounds.left <= group.bounds.right &&
        group.bounds.left <= other.bounds.right,
    );
  return [...groups]
    .map(([key, group]) => {
      const placements = group.placements.filter(placement =>
        isDecided(placement)
          ? (groupOfId.get(placement.id) ?? key) === key
          : !isDecidedElsewhere(group),
      );
      return placements.length === group.placements.length ? group : {...group, placements};
    })
    .filter(group => group.placements.length > 0)
    .sort((a, b) => a.bounds.left - b.bounds.left);
}
