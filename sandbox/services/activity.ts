import type {Control} from '../control';
import {Refusal, type Router} from '../http';
import type {World} from '../world/world';

/** What an offset such as "[lt]1700000000000" lets through. */
function isWithin(offset: string | null, time: number): boolean {
  const [, operator, limit] = /^\[(lt|gt)\](\d+)$/.exec(offset ?? '') ?? [];
  if (!offset) return true;
  if (!operator) throw new Refusal(400, 'invalid_offset');
  return operator === 'lt' ? time < Number(limit) : time > Number(limit);
}

export function addActivityService(router: Router, world: World, control: Control): void {
  const {activities} = world;

  router.get('/activity/v1/activities', call => {
    const player = world.caller(call);
    if (call.query.get('recipient_id') !== player.id) throw new Refusal(403, 'forbidden');
    const offset = call.query.get('offset');
    const result = activities
      .of(player.id)
      .filter(({created_at}) => isWithin(offset, Number(created_at)))
      .slice(0, Number(call.query.get('limit') ?? 20));
    return {body: {result}};
  });

  router.patch('/activity/v1/activities', call => {
    const player = world.caller(call);
    if (call.query.get('recipient_id') !== player.id) throw new Refusal(403, 'forbidden');
    activities.markAsRead(player, activities.of(player.id));
    return {body: {}};
  });

  router.patch('/activity/v1/activities/:id', call => {
    const player = world.caller(call);
    const activity = activities.of(player.id).find(({id}) => id === call.params.id);
    if (!activity) throw new Refusal(404, 'activity_not_found');
    activities.markAsRead(player, [activity]);
    return {body: activity};
  });

  router.get('/activity/v1/recipients/count', call => ({
    body: {result: [activities.unreadOf(world.caller(call))]},
  }));

  control.command('activities', ({body}) => {
    for (let i = 0; i < (body.count ?? 1); i++) activities.happen();
  });
  control.button({
    group: 'Notifications',
    label: 'Notify me',
    path: 'notify',
    press(player) {
      const {type} = activities.happen(player);
      return `There is a new notification: ${type.replaceAll('_', ' ')}.`;
    },
  });
}
