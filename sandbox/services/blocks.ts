import type {Router} from '../http';
import type {World} from '../world/world';
import {pageOf} from './paging';

const BLOCKS = '/blocks/v1/users/:id/blocks';

export function addBlocksService(router: Router, world: World): void {
  const {blocks} = world;

  router.get(BLOCKS, call => {
    const type = call.query.get('type');
    const listed = blocks.of(world.owner(call).id).filter(block => !type || block.type === type);
    return {body: {payload: pageOf(listed, call).map(block => blocks.record(block))}};
  });
  router.post('/blocks/v1/users/:id/block-status', call => {
    const {users = [], organizers = []} = call.body.entities;
    const found = blocks
      .of(world.owner(call).id)
      .filter(({blocked}) => (blocked.type === 'user' ? users : organizers).includes(blocked.id));
    return {body: {payload: found.map(block => blocks.record(block))}};
  });
  router.post(BLOCKS, call => {
    blocks.add(world.owner(call).id, call.body);
    return {body: {payload: blocks.record(call.body)}};
  });
  router.delete(BLOCKS, call => {
    blocks.remove(world.owner(call).id, call.body.blocked.id);
    return {body: {payload: {}}};
  });
}
