import {EDGE_CASE_PLAYERS, getPlayerId, ORGANIZERS} from './story';

/** Who follows which players and organizers. */
export class Follows {
  private readonly followedByPlayer = new Map([
    [
      getPlayerId('demo'),
      new Set([
        ...[getPlayerId('Mirelle'), getPlayerId('Jun'), getPlayerId('Oona')],
        ...[ORGANIZERS.zelvan.id, ORGANIZERS.northwind.id],
      ]),
    ],
  ]);

  /** The ids of those whom a player follows. */
  getFollowedIds(followerId: string): Set<string> {
    const followed = this.followedByPlayer.get(followerId) ?? new Set();
    this.followedByPlayer.set(followerId, followed);
    return followed;
  }

  countFollowers(id: string): number {
    const namedFollowerCount = [...this.followedByPlayer.values()].filter(followed =>
      followed.has(id),
    ).length;
    if (id === getPlayerId(EDGE_CASE_PLAYERS.empty)) return namedFollowerCount;
    // The crowd follows too, organizers far more than players.
    const isOrganizer = Object.values(ORGANIZERS).some(organizer => organizer.id === id);
    const crowdFollowerCount = ((Number.parseInt(id.slice(-4), 16) || 0) * 137) % 400;
    return namedFollowerCount + crowdFollowerCount * (isOrganizer ? 90 : 1);
  }
}
