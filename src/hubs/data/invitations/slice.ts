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
 * Stores an invitation by its id. The id isn't added to the request's record, because views select
 * the invitation by its code instead.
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
  // These requests store the complete error. It contains the service's response, and the response
  // contains the reason to show to the player.
  .addRequest(getInviteByCode, {
    success: (state, {payload}) => storeInvite(state, payload),
    failure: defaultFailureHandler,
  })
  .addRequest(createInvite, {success: storeOne('id'), failure: defaultFailureHandler})
  .addRequest(acceptInvite, {
    success: (state, {payload}) => storeInvite(state, payload?.invitation),
    failure: defaultFailureHandler,
  });
