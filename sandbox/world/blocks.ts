import {Refusal} from '../http';
import {CROWD_SIZE, crowdIds, ORGANIZERS} from './story';
import type {World} from './world';

interface Block {
  blocked: {id: string; type: 'user' | 'organizer'};
  type: 'social' | 'matchmaking';
}

/** More than two pages. */
const SEEDED = 23;

/** Whom each player has blocked, newest first. */
export class Blocks {
  private readonly byPlayer = new Map<string, Block[]>();

  constructor(private readonly world: World) {
    this.byPlayer.set(
      world.demoPlayer.id,
      crowdIds(SEEDED, CROWD_SIZE - SEEDED).map(id => ({
        blocked: {id, type: 'user'},
        type: 'social',
      })),
    );
  }

  of(playerId: string): Block[] {
    return this.byPlayer.get(playerId) ?? [];
  }

  has(playerId: string, blockedId: string): boolean {
    return this.of(playerId).some(({blocked}) => blocked.id === blockedId);
  }

  isBetween(oneId: string, otherId: string): boolean {
    return this.has(oneId, otherId) || this.has(otherId, oneId);
  }

  /** The block as its service sends it. */
  record({blocked, type}: Block) {
    return {blocked: {...blocked, ...this.describe(blocked)}, type};
  }

  add(playerId: string, block: Block): void {
    if (block.blocked.id === playerId) throw new Refusal(400, 'cannot_block_self');
    this.describe(block.blocked);
    this.remove(playerId, block.blocked.id);
    this.byPlayer.set(playerId, [block, ...this.of(playerId)]);
    this.world.chats.tell({type: 'block', playerId, blockedId: block.blocked.id});
  }

  remove(playerId: string, blockedId: string): void {
    this.byPlayer.set(
      playerId,
      this.of(playerId).filter(({blocked}) => blocked.id !== blockedId),
    );
  }

  private describe({id, type}: Block['blocked']) {
    if (type === 'user') {
      const {nickname, avatar, verified} = this.world.player(id);
      return {name: nickname, avatar, verified};
    }
    const organizer = Object.values(ORGANIZERS).find(other => other.id === id);
    if (!organizer) throw new Refusal(404, 'organizer_not_found', 'No such organizer');
    return {name: organizer.name, avatar: this.world.pictures.crest(organizer), verified: true};
  }
}
