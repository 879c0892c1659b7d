import type {Router} from '../http';
import type {World} from '../world/world';

export function addTicketsService(router: Router, world: World): void {
  router.get('/tickets/v1/ticket', call => {
    world.caller(call);
    const found = world.tickets.ofMatch(call.query.get('matchGuid') ?? '');
    const tickets = found.slice(0, Number(call.query.get('limit') ?? found.length));
    return {body: {tickets, total: found.length, end: tickets.length}};
  });
  router.post('/tickets/v1/ticket', call => {
    world.caller(call);
    return {body: world.tickets.create(call.body.matchGuid)};
  });
}
