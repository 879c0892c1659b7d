import type {CallOptions} from '#/core/rest/client';
import {pathSegment} from '#/core/rest/pathSegment';
import {chatApi, patientCall} from '../chatApi';
import type {VCard, VCards} from './types';

const endpoint = chatApi.createEndpoint('/vcards', {convertResponseKeys: false});

export const getVCard = (userId: string, options: CallOptions = patientCall()) =>
  endpoint.get<VCard>(`/${pathSegment(userId)}`, options);

export const getVCards = (userIds: string[], options: CallOptions = patientCall()) =>
  endpoint.post<VCards>('', userIds, options);
