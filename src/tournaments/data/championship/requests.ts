import {createAction} from '@reduxjs/toolkit';
import type {CancelToken} from 'axios';
import {createRequest, createWrite} from '#/core/requests/createRequest';
import {extractPayload} from '#/core/rest/extract';
import {championshipApi as api, type ChampionshipChanges, type ChampionshipsQuery} from './api';
import type {ByChampionship, Championship, Items} from './types';

const DOMAIN = 'championship';
const ALWAYS = {defaultOptions: {staleTime: 0}};

export const getChampionship = createRequest(
  DOMAIN,
  'getChampionship',
  extractPayload<ByChampionship, Championship>(({championshipId}) =>
    api.getChampionship(championshipId),
  ),
  ALWAYS,
);
export const getChampionships = createRequest(
  DOMAIN,
  'getChampionships',
  extractPayload<ChampionshipsQuery, Items<Championship>>(api.getChampionships),
  ALWAYS,
);

export const createChampionship = createWrite(
  DOMAIN,
  'createChampionship',
  extractPayload<ChampionshipChanges, Championship>(api.createChampionship),
);
export const updateChampionship = createWrite(
  DOMAIN,
  'updateChampionship',
  extractPayload<ByChampionship & ChampionshipChanges, Championship>(api.updateChampionship),
);
export const copyChampionshipSettings = createWrite(
  DOMAIN,
  'copyChampionshipSettings',
  extractPayload<
    ByChampionship & {params: ChampionshipChanges; cancelToken?: CancelToken},
    unknown
  >(({championshipId, params, cancelToken}) =>
    api.copyChampionshipSettings(championshipId, params, cancelToken),
  ),
);
export const startChampionship = createWrite(DOMAIN, 'startChampionship', api.startChampionship);
export const cancelChampionship = createWrite(DOMAIN, 'cancelChampionship', api.cancelChampionship);
export const executeChampionshipCommand = createWrite(
  DOMAIN,
  'executeChampionshipCommand',
  api.executeChampionshipCommand,
);

export const createChampionshipScreening = createAction<Pick<Championship, 'id' | 'screening'>>(
  'createChampionshipScreening',
);
