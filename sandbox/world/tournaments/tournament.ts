import {Refusal} from '../../http';
import {gameOf, type StoryGame} from '../story';
import type {World} from '../world';
import {Entries} from './entries';
import {JoinQueue} from './joinQueue';
import {playersOf} from './lineUp';
import {Play} from './play';
import {recordOf} from './record';
import {Screening} from './screening';
import {LEAD, MINUTE, type Seed, type Status} from './seeds';

/** How long a captain may still save the team that a tournament has put together. */
const SAVING_MS = 10 * MINUTE;

/** One tournament through its phases. Its teams and matches are made when somebody asks for them. */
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
  status: Status;
  play?: Play;
  private madeEntries?: Entries;
  private startTime?: number;
  private isAwake = false;

  constructor(
    private readonly world: World,
    readonly seed: Seed,
    readonly number: number,
  ) {
    this.id = seed.id;
    this.mode = gameOf(seed.game);
    this.status = seed.status;
    if (seed.joinQueue) this.queue = new JoinQueue(world, this);
    if (seed.hasScreening) this.screening = new Screening(world, this);
  }

  /**
   * Counts from the first look at this tournament. Otherwise its check-in would be over for
   * developers who try it some time after they have started the sandbox.
   */
  get start(): number {
    this.startTime ??= Math.round((this.world.now() + this.seed.startsIn) / MINUTE) * MINUTE;
    return this.startTime;
  }

  get entries(): Entries {
    this.madeEntries ??= new Entries(this.world, this);
    return this.madeEntries;
  }

  get count(): number {
    return this.madeEntries?.all.length ?? this.seed.joined;
  }

  get isOpen(): boolean {
    return this.status === 'join' || this.status === 'checkin';
  }

  /** As the championships service sends it. */
  get record() {
    return recordOf(this.world, this);
  }

  /** Plays what was played before the world began, and lets time count from now on. */
  wake(): this {
    if (this.isAwake) return this;
    this.isAwake = true;
    if (this.status === 'started') this.startPlay(this.seed.roundsPlayed);
    else if (this.status === 'finished') this.startPlay(Number.POSITIVE_INFINITY);
    else this.awaitPhase();
    return this;
  }

  /** To the next phase, or through the round that is being played. */
  advance(): void {
    const next = this.nextPhase;
    if (next) {
      this.startTime = Math.min(this.start, this.world.now() + LEAD[next]);
      this.enter(next);
    } else if (this.status === 'started') this.play?.finishRound();
    else throw new Refusal(409, 'over', `${this.seed.name} is over`);
  }

  enter(status: Status): void {
    if (status === this.status) return;
    this.status = status;
    if (status === 'seeding') this.dropUnready();
    if (status === 'started') this.startPlay();
    if (this.status === 'cancelled') this.entries.disbandTemporary();
    if (status === 'finished') this.world.after(SAVING_MS, () => this.entries.disbandTemporary());
    this.queue?.follow();
    this.tellUpdate();
    this.awaitPhase();
  }

  tell(event: string, message: unknown): void {
    this.world.push(`championship-${this.id}`, event, message);
  }

  tellUpdate(): void {
    this.tell('championshipUpdated', {entity: this.record});
  }

  tellParticipants(): void {
    this.tell('championshipParticipantsUpdated', {
      entity: {championshipId: this.id, participants: this.record.participants},
    });
  }

  private get nextPhase(): keyof typeof LEAD | undefined {
    const afterJoin = this.seed.hasCheckIn ? 'checkin' : 'seeding';
    const next: Partial<Record<Status, keyof typeof LEAD>> = {
      created: 'join',
      join: afterJoin,
      checkin: 'seeding',
      seeding: 'started',
    };
    return next[this.status];
  }

  private awaitPhase(): void {
    const next = this.nextPhase;
    if (!next) return;
    this.world.after(Math.max(0, this.start - LEAD[next] - this.world.now()), () => {
      if (this.nextPhase === next) this.enter(next);
    });
  }

  /** Teams that nobody plays have checked in at the last moment. */
  private dropUnready(): void {
    const {entries, world, seed} = this;
    for (const entry of entries.all) {
      const isLate =
        seed.hasCheckIn &&
        !entry.status &&
        playersOf(entry).some(id => world.logins.isSignedIn(id));
      if (isLate || !entries.isReady(entry)) entries.change(entry, {status: 'cancelled'});
    }
  }

  private startPlay(roundsPlayed = 0): void {
    const entrants = this.entries.all
      .filter(({status}) => status !== 'cancelled')
      .slice(0, this.seed.slots);
    if (entrants.length < 2) {
      this.status = 'cancelled';
      return;
    }
    for (const entry of entrants) this.entries.change(entry, {status: 'playing'});
    this.play = new Play(this.world, this, entrants, roundsPlayed);
    this.play.next();
  }
}
