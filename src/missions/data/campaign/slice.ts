import type {Draft} from '@reduxjs/toolkit';
import {getOwn, layOver, setOwn} from '#/core/records';
import {storeOne} from '#/core/requests/cases';
import {createDomain, emptyEntities, setError, setResult} from '#/core/requests/createDomain';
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

interface CampaignState extends EntitiesState<Campaign> {
  /** By campaign: whether the player has changed it since it was last asked for. */
  changedSinceAsked: Record<string, boolean>;
}

const initialState: CampaignState = {...emptyEntities<Campaign>(), changedSinceAsked: {}};
const store = storeOne<Campaign, OfCampaign>('id');

const markChanged = (state: Draft<CampaignState>, {meta}: SucceededAction<OfCampaign>) =>
  setOwn(state.changedSinceAsked, meta.request.args.campaignId, true);

/** The campaigns that the player has opened. */
export const campaign = createDomain('campaign', initialState)
  .addRequest(getCampaign, {
    request: (state, {meta}) =>
      setOwn(state.changedSinceAsked, meta.request.args.campaignId, false),
    success(state, action) {
      // An answer that a claim has overtaken would offer the reward again.
      const {campaignId} = action.meta.request.args;
      const isOvertaken =
        getOwn(state.changedSinceAsked, campaignId) && getOwn(state.entities, campaignId);
      if (isOvertaken) setResult(state, action, campaignId);
      else store(state, action);
    },
  })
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
