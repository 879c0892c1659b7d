/*
 * Stores who has blocked whom and answers questions about it. A block holds just an id and types;
 * `toRecord` looks up the name, picture and verified flag at the time of reading. `add` and
 * `remove` replace a player's array instead of changing it, so a list that `getBlocks` returned
 * earlier stays as it was.
 */
import {HttpError} from '../http';
import {CROWD_SIZE, getCrowdIds, ORGANIZERS} from './story';
import type {World} from './world';

interface Block {
  blocked: {id: string; type: 'user' | 'organizer'};
  type: 'social' | 'matchmaking';
}

/** Enough for more than two pages of the list of blocked players. */
const SEEDED_BLOCK_COUNT = 23;

/** The players and organizers that each player has blocked, newest first. */
export class Blocks {
  private readonly blocksByPlayer = new Map<string, Block[]>();

  constructor(private readonly world: World) {
    this.blocksByPlayer.set(
      world.demoPlayer.id,
      getCrowdIds(SEEDED_BLOCK_COUNT, CROWD_SIZE - SEEDED_BLOCK_COUNT).map(id => ({
        blocked: {id, type: 'user'},
        type: 'social',
      })),
    );
  }

  getBlocks(playerId: string): Block[] {
    return this.blocksByPlayer.get(playerId) ?? [];
  }

  hasBlocked(playerId: string, blockedId: string): boolean {
    return this.getBlocks(playerId).some(({blocked}) => blocked.id === blockedId);
  }

  isBlockedEitherWay(firstId: string, secondId: string): boolean {
    return this.hasBlocked(firstId, secondId) || this.hasBlocked(secondId, firstId);
  }

  toRecord({blocked, type}: Block) {
    return {blocked: {...blocked, ...this.getBlockedProfile(blocked)}, type};
  }

  add(playerId: string, block: Block): void {
    if (block.blocked.id === playerId) throw new HttpError(400, 'cannot_block_self');
    // Called for its errors: an unknown organizer throws here, before the list changes.
    this.getBlockedProfile(block.blocked);
    // Prevents duplicates. Blocking somebody again moves the entry to the front and takes over the
    // new type, such as `matchmaking` instead of `social`.
    this.remove(playerId, block.blocked.id);
    this.blocksByPlayer.set(playerId, [block, ...this.getBlocks(playerId)]);
    // Sent after the list is stored, so that listeners that call `hasBlocked` already see the
    // block.
    this.world.chats.emit({type: 'block', playerId, blockedId: block.blocked.id});
  }

  remove(playerId: string, blockedId: string): void {
    this.blocksByPlayer.set(
      playerId,
      this.getBlocks(playerId).filter(({blocked}) => blocked.id !== blockedId),
    );
  }

  private getBlockedProfile({id, type}: Block['blocked']) {
    if (type === 'user') {
      const {nickname, avatar, verified} = this.world.getPlayer(id);
      return {name: nickname, avatar, verified};
    }
    const organizer = Object.values(ORGANIZERS).find(other => other.id === id);
    if (!organizer) throw new HttpError(404, 'organizer_not_found', 'No such organizer');
    return {
      name: organizer.name,
      avatar: this.world.pictures.getCrestUrl(organizer),
      verified: true,
    };
  }
}
