import {createDomain, emptyEntities} from '#/core/requests/createDomain';
import {getPublicGameModes} from './requests';
import type {GameModeRecord} from './types';

export const publicGameModes = createDomain(
  'publicGameModes',
  emptyEntities<GameModeRecord>(),
).addRequest(getPublicGameModes);
