import {HttpError} from '../http';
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

export const getMapId = (name: string): string => name.toLowerCase().replace(/ /g, '-');

export const getMaps = (pictures: Pictures) =>
  GAMES.siege.maps.map(name => {
    const image = pictures.getMapUrl(name);
    return {guid: getMapId(name), name, image_lg: image, image_sm: image};
  });

/** Two captains drop maps in turn until one more is left than the match needs. Then they pick. */
export class Vote {
  private readonly entities: Candidate[];
  /** The maps that the captains have picked, in the order in which they are played. */
  private readonly picks: Candidate[] = [];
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
    this.entities = getMaps(world.pictures).map(properties => ({status: 'open', properties}));
  }

  private get openIndexes(): number[] {
    return this.entities.flatMap(({status}, i) => (status === 'open' ? [i] : []));
  }

  get isComplete(): boolean {
    return this.picks.length === this.mapsToPick;
  }

  /** The ID of the captain who votes next. */
  get currentCaptain(): string {
    return this.voters[this.currentFaction]?.[0] ?? '';
  }

  private get currentFaction(): string {
    return this.round % 2 ? 'faction1' : 'faction2';
  }

  private get action(): 'pick' | 'drop' {
    return this.openIndexes.length + this.picks.length > this.mapsToPick + 1 ? 'drop' : 'pick';
  }

  cast(playerId: string, {entity, round, action}: Ballot): void {
    if (playerId !== this.currentCaptain)
      throw new HttpError(403, 'not_your_turn', 'It is not your turn');
    if (this.isComplete || round !== this.round || action !== this.action) {
      throw new HttpError(409, 'late_vote', 'This vote is over');
    }
    const candidate = this.entities[entity];
    if (candidate?.status !== 'open') throw new HttpError(409, 'not_open', 'Already decided');
    candidate.status = action;
    if (action === 'pick') this.picks.push(candidate);
    this.round += 1;
    this.turnEnd = this.world.now() + this.turnMs;
  }

  /** Votes for a captain who is scripted or has run out of time. */
  castFirstAvailable(): void {
    const {round, action} = this;
    this.cast(this.currentCaptain, {ticket: 0, entity: this.openIndexes[0] ?? 0, round, action});
  }

  /** The vote in the voting service's format. */
  get record() {
    return {
      match_id: this.matchId,
      vote_complete: this.isComplete,
      conditions: {
        ticket: 0,
        round: this.round,
        action: this.action,
        turn_to_vote: this.currentFaction,
        time_left_to_vote: Math.max(0, this.turnEnd - this.world.now()),
      },
      tickets: [{entity_type: 'map', entities: this.entities}],
      voters: this.voters,
    };
  }

  /** The result of the vote in the match service's format. */
  get result() {
    const entities = this.entities.map(({properties}) => properties);
    return {
      voted_entity_types: ['map'],
      map: {pick: this.picks.map(({properties}) => properties.guid), entities},
    };
  }
}
