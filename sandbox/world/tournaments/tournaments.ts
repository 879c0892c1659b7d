import {HttpError} from '../../http';
import type {Player} from '../players';
import type {World} from '../world';
import type {TournamentEntry} from './entries';
import {SEEDS} from './seeds';
import {Tournament} from './tournament';

export class Tournaments {
  private readonly tournaments: Tournament[];

  constructor(world: World) {
    this.tournaments = SEEDS.map((seed, i) => new Tournament(world, seed, i + 1));
  }

  /** For lists: none of them plays its matches for this. */
  getAllTournaments(): readonly Tournament[] {
    return this.tournaments;
  }

  get(id?: string): Tournament {
    const tournament = this.tournaments.find(other => other.id === id);
    if (!tournament) throw new HttpError(404, 'championship_not_found', 'No such tournament');
    return tournament.activate();
  }

  /** Where a player takes part, and with whom. */
  getPlayerEntries(playerId: string): {tournament: Tournament; entry: TournamentEntry}[] {
    return this.tournaments.flatMap(tournament => {
      const entry = tournament.entries.findByPlayer(playerId);
      return entry ? {tournament, entry} : [];
    });
  }

  /** An invitation names the subscription, or its team. */
  joinByInvite(id: string, player: Player): void {
    const entries = this.tournaments.find(other => other.isOpen && other.entries.find(id))?.entries;
    const entry = entries?.find(id);
    if (!entries || !entry) throw new HttpError(404, 'invitations_nf0', 'This team is gone');
    entries.addPlayer(entry, player);
  }

  /** A player has let an organizer's app in, which some screenings ask for. */
  completeAppSteps(spaceId: string, playerId: string): void {
    for (const {screening} of this.tournaments)
      if (screening?.spaceId === spaceId) screening.authorize(playerId);
  }

  refreshLinkedPlatform(playerId: string): void {
    for (const {screening} of this.tournaments) screening?.refresh(playerId);
  }
}
