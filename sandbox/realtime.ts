import type {Server} from 'node:http';
import {type WebSocket, WebSocketServer} from 'ws';
import type {RealtimeEvent, World} from './world/world';

const PATH = '/v1/ws';
const PRIVATE_CHANNEL = /^private-user-(.*)$/;

interface Frame {
  type: 'auth' | 'bind' | 'unbind' | 'ping';
  auth?: string;
  channel?: string;
  event?: string;
}

/** The realtime service. It sends the world's events to clients that have subscribed to them. */
export class RealtimeServer {
  private readonly sockets = new WebSocketServer({noServer: true});
  private downUntil = 0;
  /** Delays the response to a client's authentication, in milliseconds. */
  authResponseDelay = 0;
  /** Returns the events to send in place of the given one. Minimal mode replaces this function. */
  rewriteEvent = (realtimeEvent: RealtimeEvent): RealtimeEvent[] => [realtimeEvent];

  constructor(
    server: Server,
    private readonly world: World,
  ) {
    server.on('upgrade', (request, socket, head) => {
      if (request.url !== PATH) return;
      if (Date.now() < this.downUntil) {
        socket.destroy();
        return;
      }
      this.sockets.handleUpgrade(request, socket, head, client => this.acceptClient(client));
    });
  }

  /** Closes all connections like a network failure, and accepts no new ones for `downtimeMs`. */
  dropConnections(downtimeMs = 0): void {
    this.downUntil = Date.now() + downtimeMs;
    for (const client of this.sockets.clients) client.terminate();
  }

  /** Serves a client whose socket is open. Simulations call this directly, without a network. */
  acceptClient(client: WebSocket): void {
    const bindings = new Set<string>();
    let playerId: string | undefined;
    const send = (frame: object) => client.send(JSON.stringify(frame));

    const stopListening = this.world.onEvent(realtimeEvent => {
      for (const {channel, event, message} of this.rewriteEvent(realtimeEvent)) {
        if (bindings.has(`${channel}/${event}`) || bindings.has(`${channel}/`)) {
          send({type: 'push', channel, event, message});
        }
      }
    });
    client.on('close', stopListening);
    client.on('message', data => {
      const frame: Frame = JSON.parse(String(data));
      const binding = `${frame.channel}/${frame.event ?? ''}`;
      if (frame.type === 'auth') {
        playerId = this.world.logins.findPlayerId(frame.auth);
        const isAccepted = playerId || frame.auth === 'anonymous';
        const response = isAccepted ? {type: 'ready'} : {type: 'refused', reason: 'invalid token'};
        setTimeout(() => send(response), this.authResponseDelay);
      } else if (frame.type === 'ping') {
        send({type: 'pong'});
      } else if (frame.type === 'unbind') {
        bindings.delete(binding);
      } else if (frame.type === 'bind') {
        const owner = PRIVATE_CHANNEL.exec(frame.channel ?? '')?.[1];
        if (owner === undefined || owner === playerId) bindings.add(binding);
      }
    });
  }
}
