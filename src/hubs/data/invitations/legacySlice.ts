/*
 * Creates two groups of request, success and failure actions with `createApiModule` and records
 * their results in a single `invite` reducer. Each group is tied to one function from `./api` and
 * selects `body.payload`, so the success handlers work with the payload and not with the whole
 * body. Starting either request clears the result of the last acceptance, but only loading also
 * clears the invitation.
 */
import {createApiModule} from '#/core/legacyRequests/createApiModule';
import {createReducer} from '#/core/store/createReducer';
import {acceptInvitation, getInviteById} from './api';
import type {AcceptedInvite, InviteRecord} from './types';

// The legacy way to load and accept an invitation. The app's screens use the `invites` domain
// instead.

export const FETCH_INVITE_BY_ID_REQUEST = 'FETCH_INVITE_BY_ID_REQUEST';
export const FETCH_INVITE_BY_ID_SUCCESS = 'FETCH_INVITE_BY_ID_SUCCESS';
export const FETCH_INVITE_BY_ID_FAILURE = 'FETCH_INVITE_BY_ID_FAILURE';
export const ACCEPT_INVITATION_REQUEST = 'ACCEPT_INVITATION_REQUEST';
export const ACCEPT_INVITATION_SUCCESS = 'ACCEPT_INVITATION_SUCCESS';
export const ACCEPT_INVITATION_FAILURE = 'ACCEPT_INVITATION_FAILURE';

export const {
  request: fetchInviteByIdRequest,
  success: fetchInviteByIdSuccess,
  failure: fetchInviteByIdFailure,
} = createApiModule(
  FETCH_INVITE_BY_ID_REQUEST,
  FETCH_INVITE_BY_ID_SUCCESS,
  FETCH_INVITE_BY_ID_FAILURE,
  getInviteById,
  body => body.payload,
);

export const {
  request: acceptInvitationRequest,
  success: acceptInvitationSuccess,
  failure: acceptInvitationFailure,
} = createApiModule(
  ACCEPT_INVITATION_REQUEST,
  ACCEPT_INVITATION_SUCCESS,
  ACCEPT_INVITATION_FAILURE,
  acceptInvitation,
  body => body.payload,
);

interface InviteState {
  invite: InviteRecord | null;
  acceptingLoading: boolean;
  acceptInvitationResponse: unknown;
  acceptInvitationError: unknown;
}

/**
 * Spread into the initial state and again whenever a request starts or an invitation is loaded, so
 * that the response or error of an earlier acceptance doesn't linger.
 */
const EMPTY_RESULT = {acceptInvitationResponse: null, acceptInvitationError: null};

export const invite = createReducer<InviteState>(
  {invite: null, acceptingLoading: false, ...EMPTY_RESULT},
  {
    [FETCH_INVITE_BY_ID_REQUEST]: state => ({...state, ...EMPTY_RESULT, invite: null}),
    [FETCH_INVITE_BY_ID_SUCCESS]: (state, invite) => ({...state, ...EMPTY_RESULT, invite}),
    // Keeps `invite`, so the invitation stays available while it is being accepted.
    [ACCEPT_INVITATION_REQUEST]: state => ({...state, ...EMPTY_RESULT, acceptingLoading: true}),
    [ACCEPT_INVITATION_SUCCESS](state, response?: AcceptedInvite) {
      state.acceptingLoading = false;
      // Without a response this becomes undefined and not null, so check for both.
      state.acceptInvitationResponse = response?.invitationServiceResponse;
    },
    [ACCEPT_INVITATION_FAILURE](state, error) {
      state.acceptingLoading = false;
      state.acceptInvitationError = error;
    },
  },
);
