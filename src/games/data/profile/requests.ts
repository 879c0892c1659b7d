import {createMutation} from '#/core/requests/createRequest';
import {extractData} from '#/core/rest/extract';
import * as api from './api';
import type {GameProfileResponse, RegionUpdate} from './types';

/** Changes the region of the user's game account. The `session` slice stores the new region. */
export const updateGameRegion = createMutation(
  'profile',
  'updateGameRegion',
  extractData<RegionUpdate, GameProfileResponse>(({game, update}) =>
    api.updateGameRegion(game, update),
  ),
);
