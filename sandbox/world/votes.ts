import {Refusal} from '../http';
import type {Pictures} from './pictures';
import {GAMES} from './story';
import type {World} from './world';

interface Candidate {
  status: 'open' | 'pick' | 'drop';
  properties: {guid: string; name: string; image_lg: string; image_sm: string};
}

interface Ballot {
  ticket: number;
  entity: number;
  round: number;
  action: string;
}

export const mapIdOf = (name: string): string => name.toLowerCase().replace(/ /g, '-');

export const mapsOf = (pictures: Pictures) =>
  GAMES.siege.maps.map(name => {
    const image = pictures.map(name);
    return {guid: mapIdOf(name), name, image_lg: image, image_sm: image};
  });

/** Two captains drop maps in turn until one more map is left than the match needs, then pick. */
export class Vote {
  private readonly entities: Candidate[];
  private round = 1;
  private turnEnd: number;

  constructor(
    private readonly matchId: string,
    private readonly voters: Record<string, string[]>,
    private readonly turnMs: number,
    private readonly world: World,
    private readonly mapsToPick = 1,
  ) {
    this.turnEnd = world.now() + turnMs;
    this.entities = mapsOf(world.pictures).map(properties => ({status: 'open', properties}));
  }

  private get open(): number[] {
    return this.entities.flatMap(({status}, i) => (status === 'open' ? [i] : []));
  }

  private get pickCount(): number {
    return this.entities.filter(({status}) => status === 'pick').length;
  }

  get isComplete(): boolean {
    return this.pickCount === this.mapsToPick;
  }

  /** Whose turn it is. */
  get captain(): string {
    return this.voters[this.turn]?.[0] ?? '';
  }

  private get turn(): string {
    return this.round % 2 ? 'faction1' : 'faction2';
  }

  private get action(): 'pick' | 'drop' {
    return this.open.length + this.pickCount > this.mapsToPick + 1 ? 'drop' : 'pick';
  }

  cast(playerId: string, {entity, round, action}: Ballot): void {
    if (playerId !== this.captain) throw new Refusal(403, 'not_your_turn', 'It is not your turn');
    if (this.isComplete || round !== this.round || action !== this.action) {
      throw new Refusal(409, 'late_vote', 'This vote is over');
    }
    const candidate = this.entities[entity];
    if (candidate?.status !== 'open') throw new Refusal(409, 'not_open', 'Already decided');
    candidate.status = action;
    this.round += 1;
    this.turnEnd = this.world.now() + this.turnMs;
  }

  /** What a captain does who has no opinion. */
  castAny(): void {
    const {round, action} = this;
    this.cast(this.captain, {ticket: 0, entity: this.open[0] ?? 0, round, action});
  }

  /** As the voting service answers it. */
  get record() {
    return {
      match_id: this.matchId,
      vote_complete: this.isComplete,
      conditions: {
        ticket: 0,
        round: this.round,
        action: this.action,
        turn_to_vote: this.turn,
        time_left_to_vote: Math.max(0, this.turnEnd - this.world.now()),
      },
      tickets: [{entity_type: 'map', entities: this.entities}],
      voters: this.voters,
    };
  }

  /** As the match keeps it. */
  get result() {
    const entities = this.entities.map(({properties}) => properties);
    const picked = this.entities.filter(({status}) => status === 'pick');
    return {
      voted_entity_types: ['map'],
      map: {pick: picked.map(({properties}) => properties.guid), entities},
    };
  }
}
