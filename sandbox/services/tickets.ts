/*
 * Lists and creates match tickets for signed-in players, without a `payload` wrapper. `limit` cuts
 * the list but not `total`: with 8 tickets and a limit of 5, `total` is 8 and `end` is 5.
 */
import type {Router} from '../http';
import type {World} from '../world/world';

export function addTicketsService(router: Router, world: World): void {
  router.get('/tickets/v1/ticket', request => {
    world.authenticate(request);
    const matchTickets = world.tickets.getByMatch(request.query.get('matchGuid') ?? '');
    const tickets = matchTickets.slice(
      0,
      Number(request.query.get('limit') ?? matchTickets.length),
    );
    return {body: {tickets, total: matchTickets.length, end: tickets.length}};
  });
  router.post('/tickets/v1/ticket', request => {
    world.authenticate(request);
    return {body: world.tickets.create(request.body.matchGuid)};
  });
}
