import type {Draft} from '@reduxjs/toolkit';
import {getOwn, shallowMerge} from '#/core/records';
import {storeOne} from '#/core/requests/caseReducers';
import {trackChange} from '#/core/requests/changeTracking';
import {
  createDomain,
  createEntitiesState,
  setRequestError,
  storeEntity,
} from '#/core/requests/createDomain';
import type {EntitiesState, SucceededAction} from '#/core/requests/types';
import {getErrorMessage, isApiError} from '#/core/rest/errors';
import type {Campaign, WithCampaignId} from '#/missions/data/campaigns/types';
import {
  claimCampaignReward,
  getCampaign,
  getCampaignPreview,
  selectCampaignMission,
  updateCampaign,
} from './requests';

/** Stores the response to a write, even if the campaign has changed since the request was sent. */
const storeChangedCampaign = storeOne<Campaign, WithCampaignId>('id', storeEntity);

function trackCampaignChange(
  state: Draft<EntitiesState<Campaign>>,
  {meta}: SucceededAction<WithCampaignId>,
): void {
  const {campaignId} = meta.request.args;
  // `trackChange` makes the store ignore the response to a pending request. Don't call it while no
  // campaign is stored, because the store still needs that response.
  if (getOwn(state.entities, campaignId)) trackChange(state, campaignId);
}

/** Stores the campaigns that the player has opened. */
export const campaign = createDomain('campaign', createEntitiesState<Campaign>())
  // An outdated response must not overwrite a claimed reward, because the app would offer it again.
  .addRequest(getCampaign, {success: storeOne('id')})
  .addRequest(getCampaignPreview)
  .addRequest(selectCampaignMission, {
    success(state, action) {
      storeChangedCampaign(state, action);
      trackCampaignChange(state, action);
    },
  })
  .addRequest(claimCampaignReward, {
    success(state, action) {
      const storedCampaign = getOwn(state.entities, action.payload?.id);
      if (storedCampaign && action.payload) shallowMerge(storedCampaign, action.payload);
      trackCampaignChange(state, action);
    },
    failure(state, action) {
      const error = action.payload;
      setRequestError(
        state,
        action,
        (isApiError(error) && getErrorMessage(error, error.message)) || error,
      );
    },
  })
  .addRequest(updateCampaign);
