/*
 * Requests the signed-in user's account from the users endpoint and returns it already converted
 * to the format of the store.
 */
import type {AxiosResponse} from 'axios';
import type {CallOptions} from '#/core/rest/client';
import zelvanApi from '#/core/rest/zelvanApi';
import {mapSessionV1ToSession} from './mapSession';
import type {SessionPayload, SessionRecord} from './types';

export const usersEndpointV1 = zelvanApi.createEndpoint('/users/v1');

/** Fetches the signed-in user's account, which the service calls a session. */
export async function getCurrentSession(
  options?: CallOptions,
): Promise<AxiosResponse<{payload: SessionRecord}>> {
  const response = await usersEndpointV1.get<{payload: SessionPayload}>('/sessions/me', options);
  // Only `payload` is replaced, so callers still get the status and the other fields of the
  // response.
  const payload = mapSessionV1ToSession(response.data.payload);
  return {...response, data: {...response.data, payload}};
}
