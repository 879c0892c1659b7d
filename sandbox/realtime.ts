import type {Server} from 'node:http';
import {type WebSocket, WebSocketServer} from 'ws';
import type {PushedEvent, World} from './world/world';

const PATH = '/v1/ws';
const PRIVATE = /^private-user-(.*)$/;

interface Frame {
  type: 'auth' | 'bind' | 'unbind' | 'ping';
  auth?: string;
  channel?: string;
  event?: string;
}

/** The realtime service: pushes what happens in the world to whoever has bound it. */
export class Realtime {
  private readonly sockets = new WebSocketServer({noServer: true});
  private downUntil = 0;
  /** How long a client waits to be let in, in ms. */
  answerAfter = 0;
  /** What is sent of an event. */
  reword = (pushed: PushedEvent): PushedEvent[] => [pushed];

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
      this.sockets.handleUpgrade(request, socket, head, client => this.accept(client));
    });
  }

  /** Cuts every connection, as a lost network would, and takes none for so many ms. */
  drop(downFor = 0): void {
    this.downUntil = Date.now() + downFor;
    for (const client of this.sockets.clients) client.terminate();
  }

  /** Takes a client whose socket is open. */
  accept(client: WebSocket): void {
    const bound = new Set<string>();
    let playerId: string | undefined;
    const send = (frame: object) => client.send(JSON.stringify(frame));

    const stopListening = this.world.onPush(pushed => {
      for (const {channel, event, message} of this.reword(pushed)) {
        if (bound.has(`${channel}/${event}`) || bound.has(`${channel}/`)) {
          send({type: 'push', channel, event, message});
        }
      }
    });
    client.on('close', stopListening);
    client.on('message', data => {
      const frame: Frame = JSON.parse(String(data));
      const binding = `${frame.channel}/${frame.event ?? ''}`;
      if (frame.type === 'auth') {
        playerId = this.world.logins.playerOf(frame.auth);
        const isWelcome = playerId || frame.auth === 'anonymous';
        const answer = isWelcome ? {type: 'ready'} : {type: 'refused', reason: 'invalid token'};
        setTimeout(() => send(answer), this.answerAfter);
      } else if (frame.type === 'ping') {
        send({type: 'pong'});
      } else if (frame.type === 'unbind') {
        bound.delete(binding);
      } else if (frame.type === 'bind') {
        const owner = PRIVATE.exec(frame.channel ?? '')?.[1];
        if (owner === undefined || owner === playerId) bound.add(binding);
      }
    });
  }
}
