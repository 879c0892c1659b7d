/*
 * Loads vCards from the chat's REST API, either one by user id or several with a single POST.
 */
import type {CallOptions} from '#/core/rest/client';
import {encodePathSegment} from '#/core/rest/encodePathSegment';
import {chatApi, createRetryOptions} from '../chatApi';
import type {VCard, VCards} from './types';

/**
 * The response for several users is keyed by user id, so its keys must stay unchanged.
 */
const endpoint = chatApi.createEndpoint('/vcards', {convertResponseKeys: false});

export const getVCard = (userId: string, options: CallOptions = createRetryOptions()) =>
  endpoint.get<VCard>(`/${encodePathSegment(userId)}`, options);

export const getVCards = (userIds: string[], options: CallOptions = createRetryOptions()) =>
  endpoint.post<VCards>('', userIds, options);
