import {env} from '#/core/config/env';
import logger from '#/core/log/logger';
import {Client, type ClientOptions, PubSub} from './client';

export type MessageHandler = (message: unknown) => void;
export type Unbind = () => void;

const ANONYMOUS = 'anonymous';
const EDGE_URL = env(process.env.APP_ZELVAN_EDGE_URL, '');

/** A connection to the realtime service. A new access token needs a new connection. */
export class EdgeConnection {
  private readonly client: Client;
  private readonly pubSubHandler: PubSub;
  private readonly userToken: string;

  constructor(token?: string, options?: ClientOptions) {
    const auth = token && token !== ANONYMOUS ? `Bearer ${token}` : ANONYMOUS;
    this.client = new Client(EDGE_URL, auth, options);
    void this.clientWaitSessionWrapper();
    this.pubSubHandler = new PubSub(this.client);
    this.userToken = token ?? '';
  }

  async clientWaitSessionWrapper(): Promise<void> {
    try {
      await this.client.waitSession();
    } catch (error) {
      // Log these two errors as warnings, because both are normal. A connection can be closed
      // before it is ready, and the server refuses expired tokens.
      const {message} = error as Error;
      const isExpected = message === 'client is closed' || message.startsWith('session refused');
      if (isExpected) logger.warn(error);
      else logger.error(error);
    }
  }

  getUserToken(): string {
    return this.userToken;
  }

  bind(channel: string, event: string, handler: MessageHandler): Unbind {
    return this.pubSubHandler.bind(channel, event, handler);
  }

  bindGlobal(channel: string, handler: MessageHandler): Unbind {
    return this.pubSubHandler.bindGlobal(channel, handler);
  }

  isReady(): boolean {
    return this.client.isReady();
  }

  checkConnection(): void {
    this.client.checkConnection();
  }

  disconnect(): void {
    this.pubSubHandler.disconnect();
    this.client.close();
  }
}

/** Global variables through which debugging tools can access the current connection. */
interface Inspectable {
  __zelvan_edge_conn?: EdgeConnection;
  __zelvan_edge_conn_notify?: ((connection?: EdgeConnection) => void)[];
}

interface SubscriptionHandler {
  execBind: (connection: EdgeConnection) => Unbind;
  /** Removes the handler from the current connection. */
  unsubscribe?: Unbind;
}

/**
 * Keeps all event handlers when the connection is replaced, and binds them to the new connection.
 * So subscribers don't have to subscribe again after each new access token.
 */
export class UpgradableConnection {
  private readonly handlers = new Map<string, SubscriptionHandler>();
  private handlerCounter = 0;

  constructor(private connection?: EdgeConnection) {}

  getConnection(): EdgeConnection | undefined {
    return this.connection;
  }

  getUserToken(): string {
    return this.connection?.getUserToken() ?? '';
  }

  bind(channel: string, event: string, handler: MessageHandler): Unbind {
    return this.pushHandler(connection => connection.bind(channel, event, handler));
  }

  bindGlobal(channel: string, handler: MessageHandler): Unbind {
    return this.pushHandler(connection => connection.bindGlobal(channel, handler));
  }

  /** Replaces the current connection, and binds all handlers to the new connection. */
  upgrade(next?: EdgeConnection): void {
    if (this.connection) {
      if (this.connection === next) return;
      this.connection.disconnect();
    }
    this.connection = next;
    for (const handler of this.handlers.values()) {
      handler.unsubscribe = next && handler.execBind(next);
    }
    const inspectable = globalThis as Inspectable;
    inspectable.__zelvan_edge_conn = next;
    for (const notify of inspectable.__zelvan_edge_conn_notify ?? []) notify(next);
  }

  disconnect(): void {
    this.connection?.disconnect();
  }

  private pushHandler(execBind: SubscriptionHandler['execBind']): Unbind {
    const key = String(this.handlerCounter++);
    this.handlers.set(key, {
      execBind,
      unsubscribe: this.connection && execBind(this.connection),
    });
    return () => {
      this.handlers.get(key)?.unsubscribe?.();
      this.handlers.delete(key);
    };
  }
}
