import type {Control} from '../control';
import {Refusal, type Router} from '../http';
import type {World} from '../world/world';
import {pageOf} from './paging';
import {signedIn} from './signedIn';

export function addCampaignService(router: Router, world: World, control: Control): void {
  const {campaigns} = world;
  const answer = signedIn(world);

  router.get('/campaign/v1/campaigns', call => {
    const [status, game] = [call.query.get('status'), call.query.get('game')];
    const all = campaigns
      .of(world.caller(call))
      .filter(one => one.status === status && (!game || one.requirements.game === game));
    const payload = pageOf(all, call);
    return {body: {payload, has_more: payload.length > 0 && payload.at(-1) !== all.at(-1)}};
  });
  router.get(
    '/campaign/v2/campaign/:id',
    answer(({params: {id = ''}}, caller) => campaigns.record(caller, id)),
  );
  router.patch(
    '/campaign/v2/campaign/:id/mission/:part/select',
    answer(({params: {id = '', part = ''}}, caller) => campaigns.select(caller, id, part)),
  );
  router.post(
    '/campaign/v2/campaign/:id/reward/:part/claim',
    answer(({params: {id = '', part = ''}}, caller) => campaigns.claim(caller, id, part)),
  );

  control.button({
    group: 'Missions',
    label: 'Win a match for my missions',
    path: 'missions/win',
    press: player => {
      if (campaigns.winMatches(player) === 0)
        throw new Refusal(409, 'no_mission', 'Select a mission first');
      return `${player.nickname} has won. Switch tabs on the mission's page to see it.`;
    },
  });
}
