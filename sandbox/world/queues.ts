/*
 * Runs the hubs' matchmaking queues, from joining to the creation of a match. Joining stores an
 * entry and starts a search timer; when it fires and the entry is still there, `findMatch` picks
 * players, takes them out of all their queues and hands them to `world.matches`. Entries and
 * cooldowns are kept per player, while the queue objects hold the open state and the displayed
 * count. Changes are announced on the player's channel or on the queue's own channel.
 */
import {HttpError} from '../http';
import type {MatchDelays, MatchFormat} from './matches';
import type {Player} from './players';
import {GAMES, getGame, HUBS, makeId, type StoryHub} from './story';
import type {World} from './world';

/** A hub's matchmaking queue in the queue service's format. */
export interface Queue {
  id: string;
  entityId: string;
  entityType: 'hub';
  open: boolean;
  paused: boolean;
  /**
   * Starts at a seeded number that no entries stand behind, so it can be far higher than the
   * number of players whom `findMatch` can pick.
   */
  noOfPlayers: number;
  [field: string]: unknown;
}

interface QueueEntry {
  queueId: string;
  entityId: string;
  entityType: 'hub';
  insertedAt: string;
}

/**
 * Two minutes. The same value is shown in the queue's `noAccept` setting, converted to minutes.
 */
const COOLDOWN_MS = 120_000;

/** In this mode the captains pick the teams, vote on the maps and report the result. */
const CAPTAINS_FORMAT: MatchFormat = {
  ...GAMES.pubgMobile,
  mode: '2Factions',
  modeName: 'Captains 3v3',
  teamSize: 3,
  factions: 2,
  maps: GAMES.siege.maps,
  bestOf: 3,
  hasCaptainPick: true,
  hasManualResult: true,
};

/**
 * A queue's ID is made from its position here, so inserting or reordering rows changes the IDs of
 * the queues after it.
 */
const QUEUE_SEEDS: [hub: StoryHub, name: string, players: number, isOpen?: boolean][] = [
  [HUBS.evening, 'Evening 5v5', 38],
  [HUBS.evening, 'Weekend cup practice', 0, false],
  [HUBS.openLeague, 'Open league', 112],
  [HUBS.nightOwls, 'Night owls', 17],
  [HUBS.pitLane, 'Time attack', 9],
  [HUBS.campfire, 'Around the fire', 0, false],
  [HUBS.emberNights, 'Ember duos', 46],
  [HUBS.innerCircle, 'Scrims', 6],
  [HUBS.topFlight, 'Top flight', 14],
  [HUBS.pubgMobileCommunity, CAPTAINS_FORMAT.modeName, 12],
];

function createQueue([hub, name, noOfPlayers, open = true]: (typeof QUEUE_SEEDS)[0], i: number) {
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

/** The matchmaking queues of hubs. Scripted players in a queue exist only as a number. */
export class Queues {
  readonly allQueues: Queue[] = QUEUE_SEEDS.map(createQueue);
  /**
   * Has to stay below `allQueues`, because fields are initialized in order and this one searches
   * that list. It takes the first queue of the hub, so a second one there would not get the
   * captains format.
   */
  readonly captainsQueue = this.getQueuesByEntity(HUBS.pubgMobileCommunity.id)[0] as Queue;
  private readonly entriesByPlayer = new Map<string, QueueEntry[]>();
  /**
   * Holds one cooldown per player. A later one replaces it, even if it is for another queue.
   */
  private readonly cooldowns = new Map<string, {queueId: string; cooldown: string}>();

  constructor(private readonly world: World) {}

  getQueuesByEntity(entityId: string): Queue[] {
    return this.allQueues.filter(queue => queue.entityId === entityId);
  }

  get(id: string): Queue {
    const queue = this.allQueues.find(other => other.id === id);
    if (!queue) throw new HttpError(404, 'queue_not_found', 'No such queue');
    return queue;
  }

  getFormat(queue: Queue): MatchFormat {
    // Compares the object itself, so pass a queue obtained from this class. Other queues take the
    // format of their hub's game.
    if (queue === this.captainsQueue) return CAPTAINS_FORMAT;
    return getGame(this.world.hubs.get(queue.entityId).game);
  }

  /**
   * Returns nulls for a player without a cooldown. An expired cooldown is still returned, so
   * callers have to compare its time with the current one.
   */
  getPlayerStatus(playerId: string) {
    return {
      players: this.entriesByPlayer.get(playerId) ?? [],
      lastPlayed: this.cooldowns.get(playerId) ?? {queueId: null, cooldown: null},
    };
  }

  join(player: Player, queue: Queue, searchMs = this.world.matches.delays.search): QueueEntry {
    const {players, lastPlayed} = this.getPlayerStatus(player.id);
    const existingEntry = players.find(({queueId}) => queueId === queue.id);
    // Comes before the other checks, so a repeated join neither counts the player twice nor starts
    // a second timer, and works even if the queue has closed since.
    if (existingEntry) return existingEntry;
    if (!queue.open || queue.paused) throw new HttpError(403, 'closed', 'This queue is closed');
    // The cooldown blocks only the queue where it was earned. Without one, `queueId` is null and
    // the date is not parsed.
    if (lastPlayed.queueId === queue.id && Date.parse(lastPlayed.cooldown) > this.world.now()) {
      throw new HttpError(403, 'cooldown', 'Wait for your cooldown to end');
    }
    if (this.world.matches.isPlaying(player.id)) {
      throw new HttpError(403, 'playing', 'You are in a match already');
    }
    const entry: QueueEntry = {
      queueId: queue.id,
      entityId: queue.entityId,
      entityType: 'hub',
      insertedAt: new Date(this.world.now()).toISOString(),
    };
    // Adds to the entries for other queues, since a player can wait in several at once.
    this.entriesByPlayer.set(player.id, [...players, entry]);
    this.world.emitToPlayer(player.id, 'queue_subscribed', {entity: entry});
    this.changePlayerCount(queue, 1);
    // The check looks for this very entry object. A player who left and joined again has a new
    // entry, so the old timer does nothing and the search time starts over.
    this.world.setTimer(searchMs, () => {
      // Don't start a match for the other players if this one has left the queue in the meantime.
      if (this.entriesByPlayer.get(player.id)?.includes(entry))
        this.findMatch(queue, {}, player.id);
    });
    return entry;
  }

  /** Removes a player from a queue. `startsCooldown` blocks players who missed a check-in. */
  leave(playerId: string, queue: Queue, startsCooldown = false): void {
    const entries = this.getPlayerStatus(playerId).players;
    const remainingEntries = entries.filter(({queueId}) => queueId !== queue.id);
    this.entriesByPlayer.set(playerId, remainingEntries);
    // Leaving a queue without being in it must not lower the count. The event is sent either way.
    if (remainingEntries.length < entries.length) this.changePlayerCount(queue, -1);
    const cooldown = new Date(this.world.now() + COOLDOWN_MS).toISOString();
    if (startsCooldown) this.cooldowns.set(playerId, {queueId: queue.id, cooldown});
    this.world.emitToPlayer(playerId, 'queue_unsubscribe', {
      entity: {entityId: queue.entityId, queueId: queue.id, ...(startsCooldown && {cooldown})},
    });
  }

  /**
   * Creates a match for players in the queue, and returns the match's ID. `firstPlayerId` always gets
   * a place. If there are too few places, the other players keep waiting.
   */
  findMatch(
    queue: Queue,
    delays?: Partial<MatchDelays>,
    firstPlayerId?: string,
  ): string | undefined {
    const {factions, teamSize} = this.getFormat(queue);
    // The sort moves `firstPlayerId` to the front before the list is cut, and leaves the others in
    // map order. That is the order in which players first joined any queue, because leaving keeps
    // their key. In the captains queue, 2 × 3 gives 6 places, so with 8 waiting players 2 stay.
    // With fewer than 6, the match is created with those there are.
    const players = [...this.entriesByPlayer]
      .filter(([, entries]) => entries.some(({queueId}) => queueId === queue.id))
      .map(([playerId]) => playerId)
      .sort((a, b) => Number(b === firstPlayerId) - Number(a === firstPlayerId))
      .slice(0, factions * teamSize)
      .map(playerId => this.world.getPlayer(playerId));
    if (players.length === 0) return undefined;
    for (const player of players) {
      // Leaves the player's other queues too, so that their timers can't put the player into a
      // second match. `leave` stores a new array, so this loop still goes through all the old
      // entries.
      for (const {queueId} of this.getPlayerStatus(player.id).players) {
        this.leave(player.id, this.get(queueId));
      }
    }
    return this.world.matches.create(queue, players, delays);
  }

  /** Opens or closes a queue, as its organizer can. */
  toggle(queue: Queue): void {
    // Closing stops new joins only. Players who are already waiting keep their entries and can
    // still get a match.
    queue.open = !queue.open;
    const {id, open} = queue;
    this.world.emit(`queue-${id}`, 'queue_updated', {entity: {id, open}});
  }

  /** Updates the number of waiting players that the app shows. */
  changePlayerCount(queue: Queue, change: number): void {
    queue.noOfPlayers += change;
    this.world.emit(`queue-${queue.id}`, 'quickmatch_availables_update', {
      entity: {id: queue.id, count: queue.noOfPlayers},
    });
  }
}
