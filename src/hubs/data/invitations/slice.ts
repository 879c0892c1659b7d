import type {Draft} from '@reduxjs/toolkit';
import {storeList, storeOne} from '#/core/requests/caseReducers';
import {
  createDomain,
  createEntitiesState,
  defaultFailureHandler,
  storeEntity,
} from '#/core/requests/createDomain';
import type {EntitiesState} from '#/core/requests/types';
import {
  acceptInvite,
  createInvite,
  deleteInvite,
  getActiveLinks,
  getInviteByCode,
} from './requests';
import type {InviteRecord} from './types';

const storeInvites = storeList<InviteRecord, unknown>('id');

/**
 * Stores an invitation by its id. The request's `result` isn't needed, because views find the
 * invitation by its code.
 */
function storeInvite(state: Draft<EntitiesState>, invite?: InviteRecord | null): void {
  if (invite) storeEntity(state, invite.id, invite);
}

export const invites = createDomain('invites', createEntitiesState<InviteRecord>(), {
  disableDefaultFailureHandler: true,
})
  .addRequest(getActiveLinks, {
    success: (state, action) => storeInvites(state, {...action, payload: action.payload?.content}),
  })
  .addRequest(deleteInvite, {
    success({entities}, {meta}) {
      for (const {id, code} of Object.values(entities)) {
        if (code === meta.request.args.code) delete entities[id];
      }
    },
  })
  // Store the complete error, because it contains the reason that is shown to the player.
  .addRequest(getInviteByCode, {
    success: (state, {payload}) => storeInvite(state, payload),
    failure: defaultFailureHandler,
  })
  .addRequest(createInvite, {success: storeOne('id'), failure: defaultFailureHandler})
  .addRequest(acceptInvite, {
    success: (state, {payload}) => storeInvite(state, payload?.invitation),
    failure: defaultFailureHandler,
  });
