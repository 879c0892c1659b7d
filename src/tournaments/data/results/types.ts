export const ResultPlacementType = {Team: 'team', Party: 'party', Player: 'player'} as const;
export type ResultPlacementType = (typeof ResultPlacementType)[keyof typeof ResultPlacementType];

export interface Placement {
  /** Of a team when `type` says so, else of a user. */
  id?: string;
  type?: ResultPlacementType;
  /** Null while the place is not decided. */
  name?: string | null;
  avatar?: string;
}

export interface StoredPlacement extends Placement {
  /** The key of its row: the bounds of its group, and its number there. */
  placementId: string;
}

/** Those who share the places from `left` to `right`. */
export interface PlacementGroup<P = Placement> {
  bounds: {left: number; right: number};
  placements: P[];
}

export type ChampionshipResults = PlacementGroup<StoredPlacement>[];
