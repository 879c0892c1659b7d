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

/** Where the world is served. A class of its own, so that the world's fields may use it as they are made. */
class WorldBase {
  readonly pictures: Pictures;

  constructor(readonly url = 'http://localhost') {
    this.pictures = new Pictures(url);
  }
}

/** The state of a small platform. It lives in memory and begins the same at every start. */
export class World extends WorldBase {
  /** The named ones. `player` finds those of the crowd too. */
  readonly players = createSeededPlayers(this.pictures);
  /** Those of the crowd whom somebody has asked for. */
  private readonly crowdPlayers = new Map<string, Player>();
  readonly logins = new Logins();
  readonly files = new Files();
  /** The phones to which each player's pushes go, by player. */
  readonly pushTokens = new Map<string, Set<string>>();
  /** Nobody receives them: the control page shows them. */
  readonly mails: Mail[] = [];
  /** Where each short link leads, by its code. */
  readonly shortLinks = new Map<string, string>();
  /** How far the platform's clock is ahead of this machine's. */
  clockOffsetMs = 0;
  /** The feature flags that are on for every player. */
  flags: {id: string; variation?: string}[] = [
    {id: 'MOBILE_HUBS'},
    {id: 'MOBILE_CONVERT_TEAM'},
    {id: 'MOBILE_EASY_JOIN_SUBS_AND_COACHES'},
    {id: 'MOBILE_DISCOVERY_FILTERS_UPDATE'},
    {id: 'END_OF_TOURNAMENT_SCREEN'},
    {id: 'checkout_new_layout_flows', variation: 'control'},
  ];
  /** Every player of the sandbox begins with the same one. */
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

  /** The time by the platform's clock. */
  now(): number {
    return Date.now() + this.clockOffsetMs;
  }

  /** What happens by itself after a while. It keeps no process alive, and ends none. */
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

  /** The signed-in player who makes a call. */
  authenticate({headers}: ApiRequest): Player {
    const id = this.logins.findPlayerId(headers.authorization);
    if (!id) throw new HttpError(401, 'invalid_token', 'Sign in first');
    return this.getPlayer(id);
  }

  /** The caller of what a player may do to their own account alone. */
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
