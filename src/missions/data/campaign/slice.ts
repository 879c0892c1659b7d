import type {Draft} from '@reduxjs/toolkit';
import {getOwn, layOver} from '#/core/records';
import {storeOne, storeOneUnlessOvertaken} from '#/core/requests/cases';
import {createDomain, emptyEntities, setError} from '#/core/requests/createDomain';
import {noOvertaking, noteChanged, type Overtaking} from '#/core/requests/overtaking';
import type {EntitiesState, SucceededAction} from '#/core/requests/types';
import {errorText, isApiError} from '#/core/rest/errors';
import type {Campaign, OfCampaign} from '#/missions/data/campaigns/types';
import {
  claimCampaignReward,
  getCampaign,
  getCampaignPreview,
  selectCampaignMission,
  updateCampaign,
} from './requests';

type CampaignState = EntitiesState<Campaign> & Overtaking;

const initialState: CampaignState = {...emptyEntities(), ...noOvertaking()};
const store = storeOne<Campaign, OfCampaign>('id');

function markChanged(state: Draft<CampaignState>, {meta}: SucceededAction<OfCampaign>): void {
  const {campaignId} = meta.request.args;
  // Where nothing is held, a late answer is better than none.
  if (getOwn(state.entities, campaignId)) noteChanged(state, campaignId);
}

/** The campaigns that the player has opened. */
export const campaign = createDomain('campaign', initialState)
  // An answer that a claim has overtaken would offer the reward again.
  .addRequest(getCampaign, storeOneUnlessOvertaken<Campaign, OfCampaign>('id'))
  .addRequest(getCampaignPreview)
  .addRequest(selectCampaignMission, {
    success(state, action) {
      store(state, action);
      markChanged(state, action);
    },
  })
  .addRequest(claimCampaignReward, {
    success(state, action) {
      const held = getOwn(state.entities, action.payload?.id);
      if (held && action.payload) layOver(held, action.payload);
      markChanged(state, action);
    },
    failure(state, action) {
      const failure = action.payload;
      setError(
        state,
        action,
        (isApiError(failure) && errorText(failure, failure.message)) || failure,
      );
    },
  })
  .addRequest(updateCampaign);
