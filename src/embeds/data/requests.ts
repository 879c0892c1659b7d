/*
 * Connects the metadata call to its request, success and failure actions. The last function given
 * to the module returns the record unchanged, so the reducer stores the fields as the endpoint
 * names them.
 */
import {createApiModule} from '#/core/legacyRequests/createApiModule';
import {getMetadata} from './api';
import type {EmbedRecord} from './types';

export const FETCH_EMBED_REQUEST = 'FETCH_EMBED_REQUEST';
export const FETCH_EMBED_SUCCESS = 'FETCH_EMBED_SUCCESS';
export const FETCH_EMBED_FAILURE = 'FETCH_EMBED_FAILURE';

export const embedActions = createApiModule(
  FETCH_EMBED_REQUEST,
  FETCH_EMBED_SUCCESS,
  FETCH_EMBED_FAILURE,
  getMetadata,
  (record: EmbedRecord) => record,
);

export const {
  request: fetchEmbedRequest,
  success: fetchEmbedSuccess,
  failure: fetchEmbedFailure,
} = embedActions;
