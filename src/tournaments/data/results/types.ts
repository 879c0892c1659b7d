export const ResultPlacementType = {Team: 'team', Party: 'party', Player: 'player'} as const;
export type ResultPlacementType = (typeof ResultPlacementType)[keyof typeof ResultPlacementType];

export interface Placement {
  /** A team's ID if `type` is "team", otherwise a user's ID. */
  id?: string;
  type?: ResultPlacementType;
  /** The name of the participant. Null until the place is decided. */
  name?: string | null;
  avatar?: string;
}

export interface StoredPlacement extends Placement {
  /** A unique key for list rows, such as "3_4_1" for a placement in the group of places 3 to 4. */
  placementId: string;
}

/** The participants who share the places from `left` to `right`. */
export interface PlacementGroup<P = Placement> {
  bounds: {left: number; right: number};
  placements: P[];
}

export type ChampionshipResults = PlacementGroup<StoredPlacement>[];
