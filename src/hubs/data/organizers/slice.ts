/*
 * Keeps the organizers that requests load or change, along with a balance that arrives over a
 * socket. Requests name their own handlers only where they need special handling of a success or a
 * failure.
 */
import type {Draft} from '@reduxjs/toolkit';
import {getOwn} from '#/core/records';
import {setUploadedImage, storeErrorCode, storeList} from '#/core/requests/caseReducers';
import {createDomain, createEntitiesState, setRequestError} from '#/core/requests/createDomain';
import type {DomainState, FailedAction} from '#/core/requests/types';
import {getServerError, isApiError} from '#/core/rest/errors';
import {organizerBalanceUpdated} from './events';
import * as requests from './requests';
import type {Organizer} from './types';

/** If the service refused the request, stores an error with the message from the service. */
function storeErrorMessage(state: Draft<DomainState>, action: FailedAction): void {
  const error = action.payload;
  // An API error is replaced by a plain `Error` with the service's message, or with its own
  // message if `getServerError` finds none. Other errors are stored unchanged.
  setRequestError(
    state,
    action,
    isApiError(error) ? new Error((getServerError(error) ?? error).message) : error,
  );
}

export const organizers = createDomain('organizers', createEntitiesState<Organizer>(), {
  disableDefaultFailureHandler: true,
})
  .addRequest(requests.getOrganizerById)
  .addRequest(requests.getOrganizers, {success: storeList('guid')})
  .addRequest(requests.createOrganizer, {failure: storeErrorCode})
  .addRequest(requests.updateOrganizer, {failure: storeErrorMessage})
  .addRequest(requests.updateOrganizerAvatar, {success: setUploadedImage('avatar')})
  .addRequest(requests.updateOrganizerCover, {success: setUploadedImage('cover')})
  .addRequest(requests.createOrganizerSponsor, {failure: storeErrorMessage})
  .addRequest(requests.updateOrganizerSponsor)
  .addRequest(requests.deleteOrganizerSponsor)
  .addSocket<{organizerGuid?: string; balance?: number} | null>(
    organizerBalanceUpdated.dataActionType,
    (state, {payload}) => {
      // The payload can be null and the organizer might not be loaded. The event is then ignored,
      // so it never creates a partial organizer.
      const organizer = getOwn(state.entities, payload?.organizerGuid);
      // The condition tests the organizer and not the balance, so a balance of 0 is stored too.
      if (organizer) organizer.zelvanPoints = payload?.balance;
    },
  );
