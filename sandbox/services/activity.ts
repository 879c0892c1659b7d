/*
 * Serves a player's activities: a filtered list, marking one or all of them as read, and a summary
 * of the unread ones. Requests are authenticated first and work on the caller's own activities. A
 * command and a button on the control side create new ones in the same store, so the next request
 * finds them.
 */
import type {Control} from '../control';
import {HttpError, type Router} from '../http';
import type {World} from '../world/world';

/** Whether a time is before ("lt") or after ("gt") an offset such as "[lt]1700000000000". */
function matchesOffset(offset: string | null, time: number): boolean {
  // Text that doesn't match gives an empty list, which leaves `operator` undefined.
  const [, operator, limit] = /^\[(lt|gt)\](\d+)$/.exec(offset ?? '') ?? [];
  // Must come before the next check, since a missing offset has no operator either. The limit
  // itself is excluded: with "[lt]1700000000000", 1699999999999 passes and 1700000000000 doesn't.
  if (!offset) return true;
  if (!operator) throw new HttpError(400, 'invalid_offset');
  return operator === 'lt' ? time < Number(limit) : time > Number(limit);
}

export function addActivityService(router: Router, world: World, control: Control): void {
  const {activities} = world;

  router.get('/activity/v1/activities', request => {
    const player = world.authenticate(request);
    if (request.query.get('recipient_id') !== player.id) throw new HttpError(403, 'forbidden');
    const offset = request.query.get('offset');
    // Filters before cutting, so that the limit, 20 by default, counts matching activities only.
    const result = activities
      .getActivities(player.id)
      .filter(({created_at}) => matchesOffset(offset, Number(created_at)))
      .slice(0, Number(request.query.get('limit') ?? 20));
    return {body: {result}};
  });

  router.patch('/activity/v1/activities', request => {
    const player = world.authenticate(request);
    if (request.query.get('recipient_id') !== player.id) throw new HttpError(403, 'forbidden');
    activities.markAsRead(player, activities.getActivities(player.id));
    return {body: {}};
  });

  router.patch('/activity/v1/activities/:id', request => {
    const player = world.authenticate(request);
    // Searches the caller's activities alone, so the id of another player's activity gives a 404
    // as well.
    const activity = activities.getActivities(player.id).find(({id}) => id === request.params.id);
    if (!activity) throw new HttpError(404, 'activity_not_found');
    activities.markAsRead(player, [activity]);
    return {body: activity};
  });

  router.get('/activity/v1/recipients/count', request => ({
    body: {result: [activities.getUnreadSummary(world.authenticate(request))]},
  }));

  control.addCommand('activities', ({body}) => {
    // Creates one activity if the body has no count, and none for 0.
    for (let i = 0; i < (body.count ?? 1); i++) activities.notify();
  });
  control.addButton({
    group: 'Notifications',
    label: 'Send me a notification',
    path: 'notify',
    press(player) {
      const {type} = activities.notify(player);
      return `You have a new notification: ${type.replaceAll('_', ' ')}.`;
    },
  });
}
