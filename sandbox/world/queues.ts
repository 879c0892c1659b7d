import {Refusal} from '../http';
import type {Format, Pace} from './matches';
import type {Player} from './players';
import {GAMES, HUBS, makeId, type StoryHub} from './story';
import type {World} from './world';

/** A queue of a hub, as the queue service keeps it. */
export interface Queue {
  id: string;
  entityId: string;
  entityType: 'hub';
  open: boolean;
  paused: boolean;
  noOfPlayers: number;
  [field: string]: unknown;
}

interface Place {
  queueId: string;
  entityId: string;
  entityType: 'hub';
  insertedAt: string;
}

const COOLDOWN_MS = 120_000;

/** Here the captains do everything by hand: they pick the teams and the map, and report the result. */
const CAPTAINS: Format = {
  ...GAMES.ember,
  mode: '2Factions',
  modeName: 'Captains 3v3',
  teamSize: 3,
  factions: 2,
  maps: GAMES.siege.maps,
  bestOf: 3,
  hasCaptainPick: true,
  hasManualResult: true,
};

const QUEUES: [hub: StoryHub, name: string, players: number, isOpen?: boolean][] = [
  [HUBS.evening, 'Evening 5v5', 38],
  [HUBS.evening, 'Weekend cup practice', 0, false],
  [HUBS.openLeague, 'Open league', 112],
  [HUBS.nightOwls, 'Night owls', 17],
  [HUBS.pitLane, 'Time attack', 9],
  [HUBS.campfire, 'Around the fire', 0, false],
  [HUBS.emberNights, 'Ember duos', 46],
  [HUBS.innerCircle, 'Scrims', 6],
  [HUBS.topFlight, 'Top flight', 14],
  [HUBS.captainsTable, CAPTAINS.modeName, 12],
];

function makeQueue([hub, name, noOfPlayers, open = true]: (typeof QUEUES)[0], i: number) {
  return {
    id: makeId(3, i + 1),
    entityId: hub.id,
    entityType: 'hub',
    open,
    paused: false,
    noOfPlayers,
    matchConfiguration: {overview: {name, region: hub.region, label: {en: name}}, tree: {}},
    banSetting: {
      leaver: {enabled: true, banLength: 30},
      noAccept: {enabled: true, banLength: COOLDOWN_MS / 60_000},
      noPick: {enabled: false},
      noShow: {enabled: true, banLength: 15},
      noVoting: {enabled: false},
      disqualified: [],
    },
    joinType: {maxParty: 1},
    permissions: {playerJoin: ['owner', 'member']},
    anticheatRequired: false,
    calculateElo: true,
    queueAlgorithm: {geoLabel: {en: 'Closest server'}},
    captainSelection: 'random',
  } satisfies Queue;
}

/** Who waits for a match where. Players of the sandbox wait too, and are only counted. */
export class Queues {
  readonly all: Queue[] = QUEUES.map(makeQueue);
  readonly captains = this.of(HUBS.captainsTable.id)[0] as Queue;
  private readonly places = new Map<string, Place[]>();
  private readonly cooldowns = new Map<string, {queueId: string; cooldown: string}>();

  constructor(private readonly world: World) {}

  of(entityId: string): Queue[] {
    return this.all.filter(queue => queue.entityId === entityId);
  }

  get(id: string): Queue {
    const queue = this.all.find(other => other.id === id);
    if (!queue) throw new Refusal(404, 'queue_not_found', 'No such queue');
    return queue;
  }

  /** Nothing for a queue that plays its hub's game the usual way. */
  formatOf(queue: Queue): Format | undefined {
    return queue === this.captains ? CAPTAINS : undefined;
  }

  entryOf(playerId: string) {
    return {
      players: this.places.get(playerId) ?? [],
      lastPlayed: this.cooldowns.get(playerId) ?? {queueId: null, cooldown: null},
    };
  }

  join(player: Player, queue: Queue, searchMs = this.world.matches.pace.search): Place {
    const {players, lastPlayed} = this.entryOf(player.id);
    const present = players.find(({queueId}) => queueId === queue.id);
    if (present) return present;
    if (!queue.open || queue.paused) throw new Refusal(403, 'closed', 'This queue is closed');
    if (lastPlayed.queueId === queue.id && Date.parse(lastPlayed.cooldown) > this.world.now()) {
      throw new Refusal(403, 'cooldown', 'Wait for your cooldown to end');
    }
    if (this.world.matches.isPlaying(player.id)) {
      throw new Refusal(403, 'playing', 'You are in a match already');
    }
    const place: Place = {
      queueId: queue.id,
      entityId: queue.entityId,
      entityType: 'hub',
      insertedAt: new Date(this.world.now()).toISOString(),
    };
    this.places.set(player.id, [...players, place]);
    this.world.pushToPlayer(player.id, 'queue_subscribed', {entity: place});
    this.count(queue, 1);
    this.world.after(searchMs, () => {
      // Whoever has left meanwhile starts no match for the others.
      if (this.places.get(player.id)?.includes(place)) this.findMatch(queue);
    });
    return place;
  }

  /** A player who let a found match go has to wait before the next one. */
  leave(playerId: string, queue: Queue, mustWait = false): void {
    const places = this.entryOf(playerId).players;
    const left = places.filter(({queueId}) => queueId !== queue.id);
    this.places.set(playerId, left);
    if (left.length < places.length) this.count(queue, -1);
    const cooldown = new Date(this.world.now() + COOLDOWN_MS).toISOString();
    if (mustWait) this.cooldowns.set(playerId, {queueId: queue.id, cooldown});
    this.world.pushToPlayer(playerId, 'queue_unsubscribe', {
      entity: {entityId: queue.entityId, queueId: queue.id, ...(mustWait && {cooldown})},
    });
  }

  /** Everybody who waits here gets into the next match. Returns its id. */
  findMatch(queue: Queue, pace?: Partial<Pace>): string | undefined {
    const waiting = [...this.places]
      .filter(([, places]) => places.some(({queueId}) => queueId === queue.id))
      .map(([playerId]) => this.world.player(playerId));
    if (waiting.length === 0) return undefined;
    for (const player of waiting) {
      for (const {queueId} of this.entryOf(player.id).players) {
        this.leave(player.id, this.get(queueId));
      }
    }
    return this.world.matches.create(queue, waiting, pace);
  }

  /** Its organizer closes a queue, or opens it. */
  toggle(queue: Queue): void {
    queue.open = !queue.open;
    const {id, open} = queue;
    this.world.push(`queue-${id}`, 'queue_updated', {entity: {id, open}});
  }

  /** Players of the sandbox join a queue, or leave it. */
  count(queue: Queue, change: number): void {
    queue.noOfPlayers += change;
    this.world.push(`queue-${queue.id}`, 'quickmatch_availables_update', {
      entity: {id: queue.id, count: queue.noOfPlayers},
    });
  }
}
