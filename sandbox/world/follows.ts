/*
 * Keeps in memory whom each player follows, and derives follower counts from that plus an invented
 * crowd. Only the demo player follows anybody at first.
 */
import {EDGE_CASE_PLAYERS, getPlayerId, ORGANIZERS} from './story';

/** The players and organizers that each player follows. */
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

  getFollowedIds(followerId: string): Set<string> {
    // The new set is stored before it is returned, so that changes a caller makes to it are kept.
    const followed = this.followedByPlayer.get(followerId) ?? new Set();
    this.followedByPlayer.set(followerId, followed);
    return followed;
  }

  countFollowers(id: string): number {
    const namedFollowerCount = [...this.followedByPlayer.values()].filter(followed =>
      followed.has(id),
    ).length;
    if (id === getPlayerId(EDGE_CASE_PLAYERS.empty)) return namedFollowerCount;
    // Add a made-up number of other followers, which is much higher for organizers.
    const isOrganizer = Object.values(ORGANIZERS).some(organizer => organizer.id === id);
    // Derived from the ID, so it stays the same between calls. An ID ending in 000a gives 10 * 137
    // % 400 = 170, or 15,300 for an organizer.
    const crowdFollowerCount = ((Number.parseInt(id.slice(-4), 16) || 0) * 137) % 400;
    return namedFollowerCount + crowdFollowerCount * (isOrganizer ? 90 : 1);
  }
}
