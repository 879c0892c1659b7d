import {createMutation} from '#/core/requests/createRequest';
import {extractData} from '#/core/rest/extract';
import * as api from './api';
import type {GameProfileResponse, RegionUpdate} from './types';

/** The `session` slice also handles the response and stores the new region. */
export const updateGameRegion = createMutation(
  'profile',
  'updateGameRegion',
  extractData<RegionUpdate, GameProfileResponse>(({game, update}) =>
    api.updateGameRegion(game, update),
  ),
);
