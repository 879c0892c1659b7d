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

  /** Returns all tournaments without simulating their past matches, which lists don't need. */
  getAllTournaments(): readonly Tournament[] {
    return this.tournaments;
  }

  get(id?: string): Tournament {
    const tournament = this.tournaments.find(other => other.id === id);
    if (!tournament) throw new HttpError(404, 'championship_not_found', 'No such tournament');
    return tournament.activate();
  }

  /** Returns the tournaments that a player has joined, with the player's entry in each. */
  getPlayerEntries(playerId: string): {tournament: Tournament; entry: TournamentEntry}[] {
    return this.tournaments.flatMap(tournament => {
      const entry = tournament.entries.findByPlayer(playerId);
      return entry ? {tournament, entry} : [];
    });
  }

  /** Adds an invited player to a team. `id` is the ID of the entry or of its team. */
  joinByInvite(id: string, player: Player): void {
    const entries = this.tournaments.find(other => other.isOpen && other.entries.find(id))?.entries;
    const entry = entries?.find(id);
    if (!entries || !entry) throw new HttpError(404, 'invitations_nf0', 'This team is gone');
    entries.addPlayer(entry, player);
  }

  /** Completes the screening steps that require the player to connect this organizer's app. */
  completeAppSteps(spaceId: string, playerId: string): void {
    for (const {screening} of this.tournaments)
      if (screening?.spaceId === spaceId) screening.authorize(playerId);
  }

  refreshLinkedPlatform(playerId: string): void {
    for (const {screening} of this.tournaments) screening?.refresh(playerId);
  }
}
