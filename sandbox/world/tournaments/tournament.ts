import {HttpError} from '../../http';
import {getGame, type StoryGame} from '../story';
import type {World} from '../world';
import {createTournamentRecord} from './createTournamentRecord';
import {TournamentEntries, type TournamentEntry} from './entries';
import {JoinQueue} from './joinQueue';
import {getLineUpPlayerIds} from './lineUp';
import {Screening} from './screening';
import {MINUTE, PHASE_LEAD_MS, type TournamentSeed, type TournamentStatus} from './seeds';
import {TournamentPlay} from './tournamentPlay';

/** After a tournament, captains have this long to save a team that was created for it. */
const SAVE_TEAM_LIMIT_MS = 10 * MINUTE;

/** A tournament and its phases. Entries and matches are created when they are first requested. */
export class Tournament {
  readonly id: string;
  readonly mode: StoryGame;
  readonly queue?: JoinQueue;
  readonly screening?: Screening;
  readonly prizes = [
    {start_rank: 1, end_rank: 1, zelvan_points: 5000, name: 'A trophy of real tin'},
    {start_rank: 2, end_rank: 2, zelvan_points: 2500},
    {start_rank: 3, end_rank: 4, zelvan_points: 1000},
  ];
  status: TournamentStatus;
  play?: TournamentPlay;
  private cachedEntries?: TournamentEntries;
  private startTime?: number;
  private isActive = false;

  constructor(
    private readonly world: World,
    readonly seed: TournamentSeed,
    readonly number: number,
  ) {
    this.id = seed.id;
    this.mode = getGame(seed.game);
    this.status = seed.status;
    if (seed.joinQueue) this.queue = new JoinQueue(world, this);
    if (seed.hasScreening) this.screening = new Screening(world, this);
  }

  /**
   * Relative to the first request for this tournament. Otherwise the check-in would already be over
   * for developers who open the tournament some time after they started the sandbox.
   */
  get start(): number {
    this.startTime ??= Math.round((this.world.now() + this.seed.startsIn) / MINUTE) * MINUTE;
    return this.startTime;
  }

  get entries(): TournamentEntries {
    this.cachedEntries ??= new TournamentEntries(this.world, this);
    return this.cachedEntries;
  }

  get entryCount(): number {
    return this.cachedEntries?.allEntries.length ?? this.seed.joined;
  }

  get isOpen(): boolean {
    return this.status === 'join' || this.status === 'checkin';
  }

  /** The tournament in the championship service's format. */
  get record() {
    return createTournamentRecord(this.world, this);
  }

  /** Simulates the rounds that are already over, and starts the timer for the next phase. */
  activate(): this {
    if (this.isActive) return this;
    this.isActive = true;
    if (this.status === 'started') this.startMatches(this.seed.roundsPlayed);
    else if (this.status === 'finished') this.startMatches(Number.POSITIVE_INFINITY);
    else this.schedulePhase();
    return this;
  }

  /** Moves to the next phase, or finishes the current round if the tournament is in progress. */
  advance(): void {
    const next = this.nextPhase;
    if (next) {
      this.startTime = Math.min(this.start, this.world.now() + PHASE_LEAD_MS[next]);
      this.enterPhase(next);
    } else if (this.status === 'started') this.play?.finishRound();
    else throw new HttpError(409, 'over', `${this.seed.name} is over`);
  }

  enterPhase(status: TournamentStatus): void {
    if (status === this.status) return;
    this.status = status;
    if (status === 'seeding') this.cancelUnreadyEntries();
    if (status === 'started') this.startMatches();
    if (this.status === 'cancelled') this.entries.disbandTemporaryTeams();
    if (status === 'finished')
      this.world.setTimer(SAVE_TEAM_LIMIT_MS, () => this.entries.disbandTemporaryTeams());
    this.queue?.handleStatusChange();
    this.emitUpdate();
    this.schedulePhase();
  }

  emit(event: string, message: unknown): void {
    this.world.emit(`championship-${this.id}`, event, message);
  }

  emitUpdate(): void {
    this.emit('championshipUpdated', {entity: this.record});
  }

  emitParticipants(): void {
    this.emit('championshipParticipantsUpdated', {
      entity: {championshipId: this.id, participants: this.record.participants},
    });
  }

  private get nextPhase(): keyof typeof PHASE_LEAD_MS | undefined {
    const afterJoin = this.seed.hasCheckIn ? 'checkin' : 'seeding';
    const next: Partial<Record<TournamentStatus, keyof typeof PHASE_LEAD_MS>> = {
      created: 'join',
      join: afterJoin,
      checkin: 'seeding',
      seeding: 'started',
    };
    return next[this.status];
  }

  private schedulePhase(): void {
    const next = this.nextPhase;
    if (!next) return;
    this.world.setTimer(Math.max(0, this.start - PHASE_LEAD_MS[next] - this.world.now()), () => {
      if (this.nextPhase !== next) return;
      const isCheckInOver = this.status === 'checkin';
      if (isCheckInOver && this.entries.allEntries.some(entry => this.isMissingCheckIn(entry))) {
        // Repeat the check-in, so that nobody misses a tournament while trying something else.
        this.startTime = this.world.now() + PHASE_LEAD_MS.checkin;
        this.emitUpdate();
        this.schedulePhase();
      } else this.enterPhase(next);
    });
  }

  /** Scripted teams never miss the check-in. */
  private isMissingCheckIn(entry: TournamentEntry): boolean {
    const isSignedIn = (id: string) => this.world.logins.isSignedIn(id);
    return (
      Boolean(this.seed.hasCheckIn) && !entry.status && getLineUpPlayerIds(entry).some(isSignedIn)
    );
  }

  /** Cancels incomplete entries and missed check-ins. */
  private cancelUnreadyEntries(): void {
    const {entries} = this;
    for (const entry of entries.allEntries) {
      if (this.isMissingCheckIn(entry) || !entries.isReady(entry))
        entries.updateEntry(entry, {status: 'cancelled'});
    }
  }

  private startMatches(roundsPlayed = 0): void {
    const entrants = this.entries.allEntries
      .filter(({status}) => status !== 'cancelled')
      .slice(0, this.seed.slots);
    if (entrants.length < 2) {
      this.status = 'cancelled';
      return;
    }
    for (const entry of entrants) this.entries.updateEntry(entry, {status: 'playing'});
    this.play = new TournamentPlay(this.world, this, entrants, roundsPlayed);
    this.play.startNextRound();
  }
}
