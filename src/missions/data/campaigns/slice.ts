/*
 * Keeps listed campaigns by ID, so that lists can refer to them instead of holding copies. Paged
 * responses are unwrapped and passed to `storeList`, while responses grouped by status are stored
 * by a handler of their own. A claim changes only a campaign that is already stored.
 */
import type {Draft} from '@reduxjs/toolkit';
import {getOwn, isRecord, setOwn} from '#/core/records';
import {storeList} from '#/core/requests/caseReducers';
import {
  createDomain,
  createEntitiesState,
  setResult,
  storeEntity,
} from '#/core/requests/createDomain';
import type {EntitiesState, SucceededAction} from '#/core/requests/types';
import * as requests from './requests';
import type {Campaign} from './types';

type State = Draft<EntitiesState<Campaign>>;

const storeCampaigns = storeList<Campaign, unknown>('id');

/**
 * Swaps the page for its inner list, which is what `storeCampaigns` takes. The rest of the action
 * is passed on unchanged.
 */
const storePage = (state: State, action: SucceededAction<unknown, requests.CampaignPage>) =>
  storeCampaigns(state, {...action, payload: action.payload?.payload});

/**
 * Stores the campaigns and records the ordered IDs of each status. For example, `{active: [{id:
 * 'a'}, {id: 'b'}], finished: []}` gives the result `{active: ['a', 'b']}`.
 */
function storeByStatus(
  state: State,
  action: SucceededAction<unknown, requests.CampaignsByStatus>,
): void {
  const lists = action.payload?.campaigns;
  if (!isRecord(lists)) return;
  const idsByStatus: Record<string, string[]> = {};
  for (const [status, list] of Object.entries(lists)) {
    // A null or empty list adds no key to the result, so readers must treat a missing status as
    // having no campaigns.
    if (!Array.isArray(list) || list.length === 0) continue;
    for (const campaign of list) storeEntity(state, campaign.id, campaign);
    setOwn(
      idsByStatus,
      status,
      list.map(({id}) => id),
    );
  }
  setResult(state, action, idsByStatus);
}

/**
 * Stores the campaigns that appear in lists. The campaigns that the player has opened are stored in
 * the `campaign` slice.
 */
export const campaigns = createDomain('campaigns', createEntitiesState<Campaign>(), {
  disableDefaultFailureHandler: true,
})
  .addRequest(requests.getCampaigns, {success: storePage})
  .addRequest(requests.getRecommendedCampaigns, {success: storePage})
  .addRequest(requests.getCampaignsByStatus, {success: storeByStatus})
  .addRequest(requests.selectCampaignMission)
  .addRequest(requests.claimCampaignReward, {
    success(state, {payload}) {
      const storedCampaign = getOwn(state.entities, payload?.id);
      // Only the rewards are taken from the response, and a campaign that isn't stored isn't
      // added.
      if (storedCampaign) storedCampaign.rewards = payload?.rewards;
    },
  });
