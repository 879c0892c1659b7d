import {pathSegment} from '#/core/rest/pathSegment';
import {chatApi, patientCall} from '../chatApi';
import type {VCard, VCards} from './types';

const endpoint = chatApi.createEndpoint('/vcards', {convertResponseKeys: false});

export const getVCard = (userId: string) =>
  endpoint.get<VCard>(`/${pathSegment(userId)}`, patientCall());

export const getVCards = (userIds: string[]) => endpoint.post<VCards>('', userIds, patientCall());
