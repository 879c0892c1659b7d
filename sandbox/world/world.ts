import type {ApiRequest} from '../http';
import {HttpError} from '../http';
import {Accounts} from './accounts';
import {Activities} from './activities';
import {Blocks} from './blocks';
import {Campaigns} from './campaigns';
import {Chats} from './chats';
import {Feed} from './feed/feed';
import {Files} from './files';
import {Follows} from './follows';
import {Friendships} from './friendships';
import {GameAccounts} from './gameAccounts';
import {HubLeaderboards} from './hubLeaderboards';
import {Hubs} from './hubs';
import {Invitations} from './invitations';
import {Logins} from './logins';
import {Matches} from './matches';
import {Memberships} from './memberships';
import {Organizers} from './organizers';
import {Pictures} from './pictures';
import {createCrowdPlayer, createSeededPlayers, type Player} from './players';
import {Queues} from './queues';
import {Stats} from './stats/stats';
import {getCrowdNumber} from './story';
import {Teams} from './teams';
import {Tickets} from './tickets';
import {Tournaments} from './tournaments/tournaments';

export interface RealtimeEvent {
  channel: string;
  event: string;
  message: unknown;
}

export interface Mail {
  sentAt: number;
  to: string;
  subject: string;
  code?: string;
}

/** Initializes `url` and `pictures` before the fields of `World`, whose initializers use them. */
class WorldBase {
  readonly pictures: Pictures;

  constructor(readonly url = 'http://localhost') {
    this.pictures = new Pictures(url);
  }
}

/** The state of the simulated platform. It is kept in memory and is the same at every start. */
export class World extends WorldBase {
  /** The named players. `findPlayer` also finds generated ones. */
  readonly players = createSeededPlayers(this.pictures);
  /** Generated players who have been requested. */
  private readonly crowdPlayers = new Map<string, Player>();
  readonly logins = new Logins();
  readonly files = new Files();
  /** The push notification tokens of each player's devices, by player ID. */
  readonly pushTokens = new Map<string, Set<string>>();
  /** Emails aren't delivered. The sandbox's front page shows them instead. */
  readonly mails: Mail[] = [];
  /** The target URL of each short link, by code. */
  readonly shortLinks = new Map<string, string>();
  /** How far the platform's clock is ahead of this computer's, to simulate wrong device clocks. */
  clockOffsetMs = 0;
  /** The feature flags that are enabled for all players. */
  flags: {id: string; variation?: string}[] = [
    {id: 'MOBILE_HUBS'},
    {id: 'MOBILE_CONVERT_TEAM'},
    {id: 'MOBILE_EASY_JOIN_SUBS_AND_COACHES'},
    {id: 'MOBILE_DISCOVERY_FILTERS_UPDATE'},
    {id: 'END_OF_TOURNAMENT_SCREEN'},
    {id: 'checkout_new_layout_flows', variation: 'control'},
  ];
  /** The initial password of all players. */
  readonly password = process.env.SANDBOX_PASSWORD ?? 'demo';
  readonly accounts = new Accounts(this);
  readonly memberships = new Memberships(this);
  readonly campaigns = new Campaigns(this);
  readonly gameAccounts = new GameAccounts(this);
  readonly stats = new Stats(this);
  readonly friendships = new Friendships(this);
  readonly blocks = new Blocks(this);
  readonly follows = new Follows();
  readonly teams = new Teams(this);
  readonly organizers = new Organizers(this.pictures);
  readonly hubs = new Hubs(this);
  readonly hubLeaderboards = new HubLeaderboards(this);
  readonly queues = new Queues(this);
  readonly matches = new Matches(this);
  readonly tournaments = new Tournaments(this);
  readonly tickets = new Tickets(this);
  readonly chats = new Chats(this);
  readonly invitations = new Invitations(this);
  readonly activities = new Activities(this);
  readonly feed = new Feed(this);
  private readonly listeners = new Set<(event: RealtimeEvent) => void>();

  now(): number {
    return Date.now() + this.clockOffsetMs;
  }

  /** Runs a callback later. The timer doesn't keep the process alive, and errors don't end it. */
  setTimer(ms: number, callback: () => void): void {
    const runSafely = () => {
      try {
        callback();
      } catch (error) {
        console.error(error);
      }
    };
    setTimeout(runSafely, ms).unref();
  }

  get demoPlayer(): Player {
    return [...this.players.values()][0] as Player;
  }

  findPlayer(id: string): Player | undefined {
    const knownPlayer = this.players.get(id) ?? this.crowdPlayers.get(id);
    const number = knownPlayer ? undefined : getCrowdNumber(id);
    if (number === undefined) return knownPlayer;
    const player = createCrowdPlayer(number, this.pictures);
    this.crowdPlayers.set(id, player);
    return player;
  }

  getPlayer(id: string): Player {
    const player = this.findPlayer(id);
    if (!player) throw new HttpError(404, 'user_not_found', 'No such player');
    return player;
  }

  getPlayerByNickname(nickname: string): Player {
    const knownPlayers = [...this.players.values(), ...this.crowdPlayers.values()];
    const player = knownPlayers.find(other => other.nickname === nickname);
    if (!player) throw new HttpError(404, 'user_not_found', 'No such player');
    return player;
  }

  /** Returns the signed-in player who sent the request. */
  authenticate({headers}: ApiRequest): Player {
    const id = this.logins.findPlayerId(headers.authorization);
    if (!id) throw new HttpError(401, 'invalid_token', 'Sign in first');
    return this.getPlayer(id);
  }

  /** Like `authenticate`, but rejects requests for another player's account. */
  authorizeOwner(request: ApiRequest, id = request.params.id): Player {
    const player = this.authenticate(request);
    if (player.id !== id) throw new HttpError(403, 'forbidden', 'This is not your account');
    return player;
  }

  emit(channel: string, event: string, message: unknown): void {
    for (const listener of this.listeners) listener({channel, event, message});
  }

  emitToPlayer(playerId: string, event: string, message: unknown): void {
    this.emit(`private-user-${playerId}`, event, message);
  }

  onEvent(listener: (event: RealtimeEvent) => void): () => void {
    this.listeners.add(listener);
    return () => this.listeners.delete(listener);
  }
}
