import {AWKWARD, ORGANIZERS, playerId} from './story';

/** Who follows which players and organizers. */
export class Follows {
  private readonly byPlayer = new Map([
    [
      playerId('demo'),
      new Set([
        ...[playerId('Mirelle'), playerId('Jun'), playerId('Oona')],
        ...[ORGANIZERS.zelvan.id, ORGANIZERS.northwind.id],
      ]),
    ],
  ]);

  /** The ids of those whom a player follows. */
  of(followerId: string): Set<string> {
    const followed = this.byPlayer.get(followerId) ?? new Set();
    this.byPlayer.set(followerId, followed);
    return followed;
  }

  countFollowers(id: string): number {
    const named = [...this.byPlayer.values()].filter(followed => followed.has(id)).length;
    if (id === playerId(AWKWARD.empty)) return named;
    // The crowd follows too, organizers far more than players.
    const isOrganizer = Object.values(ORGANIZERS).some(organizer => organizer.id === id);
    const fans = ((Number.parseInt(id.slice(-4), 16) || 0) * 137) % 400;
    return named + fans * (isOrganizer ? 90 : 1);
  }
}
