/*
 * Declares the request for public game modes, which takes optional game and region filters and
 * extracts the response's payload.
 */
import {createRequest} from '#/core/requests/createRequest';
import {extractPayload} from '#/core/rest/extract';
import * as api from './api';
import type {GameModeRecord} from './types';

export const getPublicGameModes = createRequest(
  'publicGameModes',
  'getPublicGameModes',
  extractPayload<api.GameModesQuery, GameModeRecord[]>(api.getPublicGameModes),
);
