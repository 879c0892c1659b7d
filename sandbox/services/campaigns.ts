/*
 * Serves campaigns with their missions and rewards, and adds a button that simulates a won match.
 * The list authenticates the caller itself, while the other routes leave this to a shared wrapper
 * that passes the caller on.
 */
import type {Control} from '../control';
import {HttpError, type Router} from '../http';
import type {World} from '../world/world';
import {createRequireAuth} from './createRequireAuth';
import {getPage} from './getPage';

export function addCampaignService(router: Router, world: World, control: Control): void {
  const {campaigns} = world;
  const requireAuth = createRequireAuth(world);

  router.get('/campaign/v1/campaigns', request => {
    // Without a game, campaigns of every game match. The status has no such default and must be
    // equal.
    const [status, game] = [request.query.get('status'), request.query.get('game')];
    const matchingCampaigns = campaigns
      .getRecords(world.authenticate(request))
      .filter(
        campaign => campaign.status === status && (!game || campaign.requirements.game === game),
      );
    const payload = getPage(matchingCampaigns, request);
    // Compares the last objects by identity, so `getPage` must return the list's own elements. If
    // 5 campaigns match, a page ending with the third has more, and one ending with the fifth
    // doesn't. The length check keeps an empty page from claiming more.
    return {
      body: {payload, has_more: payload.length > 0 && payload.at(-1) !== matchingCampaigns.at(-1)},
    };
  });
  router.get(
    '/campaign/v2/campaign/:id',
    requireAuth(({params: {id = ''}}, caller) => campaigns.getRecord(caller, id)),
  );
  router.patch(
    '/campaign/v2/campaign/:id/mission/:part/select',
    requireAuth(({params: {id = '', part = ''}}, caller) =>
      campaigns.selectMission(caller, id, part),
    ),
  );
  router.post(
    '/campaign/v2/campaign/:id/reward/:part/claim',
    requireAuth(({params: {id = '', part = ''}}, caller) =>
      campaigns.claimReward(caller, id, part),
    ),
  );

  control.addButton({
    group: 'Missions',
    label: 'Win a match for my missions',
    path: 'missions/win',
    press: player => {
      // Zero means that the win counted for no mission, which is reported as an error instead of a
      // success message.
      if (campaigns.winMatches(player) === 0)
        throw new HttpError(409, 'no_mission', 'Select a mission first');
      return `${player.nickname} has won a match. To see it, switch tabs on the mission's page.`;
    },
  });
}
