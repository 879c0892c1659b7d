/*
 * Lists, checks, adds and removes the users and organizers that a player has blocked. Handlers
 * first authorize the caller as the owner, and then use the id of that player for the world's
 * block list.
 */
import type {Router} from '../http';
import type {World} from '../world/world';
import {getPage} from './getPage';

const BLOCKS = '/blocks/v1/users/:id/blocks';

export function addBlocksService(router: Router, world: World): void {
  const {blocks} = world;

  router.get(BLOCKS, request => {
    const type = request.query.get('type');
    const filteredBlocks = blocks
      .getBlocks(world.authorizeOwner(request).id)
      .filter(block => !type || block.type === type);
    return {body: {payload: getPage(filteredBlocks, request).map(block => blocks.toRecord(block))}};
  });
  router.post('/blocks/v1/users/:id/block-status', request => {
    const {users = [], organizers = []} = request.body.entities;
    // Starts from the player's blocks, so the response has just those requested ids that are
    // blocked. A list missing from `entities` counts as empty.
    const matchingBlocks = blocks
      .getBlocks(world.authorizeOwner(request).id)
      .filter(({blocked}) => (blocked.type === 'user' ? users : organizers).includes(blocked.id));
    return {body: {payload: matchingBlocks.map(block => blocks.toRecord(block))}};
  });
  router.post(BLOCKS, request => {
    blocks.add(world.authorizeOwner(request).id, request.body);
    return {body: {payload: blocks.toRecord(request.body)}};
  });
  router.delete(BLOCKS, request => {
    // The path names the owner, while the body of the DELETE request names whom to unblock.
    blocks.remove(world.authorizeOwner(request).id, request.body.blocked.id);
    return {body: {payload: {}}};
  });
}
