/*
 * Wraps the championship API in requests for reading and mutations for writing, all under one
 * domain. Where `extractPayload` is used, its type arguments set the parameters and the result.
 */
import {createAction} from '@reduxjs/toolkit';
import type {CancelToken} from 'axios';
import {createMutation, createRequest} from '#/core/requests/createRequest';
import {extractPayload} from '#/core/rest/extract';
import {championshipApi as api, type ChampionshipChanges, type ChampionshipsQuery} from './api';
import type {Championship, ItemsResponse, WithChampionshipId} from './types';

const DOMAIN = 'championship';
/**
 * A stale time of 0 makes a result count as outdated immediately. Only the two reads use it.
 */
const ALWAYS_REFETCH = {defaultOptions: {staleTime: 0}};

/**
 * The API takes a bare ID, so the arrow function unpacks it from the parameters.
 */
export const getChampionship = createRequest(
  DOMAIN,
  'getChampionship',
  extractPayload<WithChampionshipId, Championship>(({championshipId}) =>
    api.getChampionship(championshipId),
  ),
  ALWAYS_REFETCH,
);
export const getChampionships = createRequest(
  DOMAIN,
  'getChampionships',
  extractPayload<ChampionshipsQuery, ItemsResponse<Championship>>(api.getChampionships),
  ALWAYS_REFETCH,
);

export const createChampionship = createMutation(
  DOMAIN,
  'createChampionship',
  extractPayload<ChampionshipChanges, Championship>(api.createChampionship),
);
export const updateChampionship = createMutation(
  DOMAIN,
  'updateChampionship',
  extractPayload<WithChampionshipId & ChampionshipChanges, Championship>(api.updateChampionship),
);
/**
 * Spreads one parameter object over three positional arguments. `cancelToken` may be `undefined`.
 */
export const copyChampionshipSettings = createMutation(
  DOMAIN,
  'copyChampionshipSettings',
  extractPayload<
    WithChampionshipId & {params: ChampionshipChanges; cancelToken?: CancelToken},
    unknown
  >(({championshipId, params, cancelToken}) =>
    api.copyChampionshipSettings(championshipId, params, cancelToken),
  ),
);
/**
 * Passed without `extractPayload`, like the two mutations below.
 */
export const startChampionship = createMutation(DOMAIN, 'startChampionship', api.startChampionship);
export const cancelChampionship = createMutation(
  DOMAIN,
  'cancelChampionship',
  api.cancelChampionship,
);
export const executeChampionshipCommand = createMutation(
  DOMAIN,
  'executeChampionshipCommand',
  api.executeChampionshipCommand,
);

/**
 * A plain Redux action that sends no request. Its type has no domain prefix.
 */
export const createChampionshipScreening = createAction<Pick<Championship, 'id' | 'screening'>>(
  'createChampionshipScreening',
);
