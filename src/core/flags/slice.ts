import {createDomain, createEntitiesState} from '#/core/requests/createDomain';
import {createRequest} from '#/core/requests/createRequest';
import {extractPayload} from '#/core/rest/extract';
import {type FlagRecord, getFlags} from './api';

export const getFeatureFlags = createRequest(
  'featureFlagsNext',
  'getFeatureFlags',
  extractPayload<{anonymousId?: string} | undefined, FlagRecord[] | undefined>(getFlags),
);

export const resetFeatureFlags = createRequest(
  'featureFlagsNext',
  'resetFeatureFlags',
  async () => true,
);

/**
 * The flags that are on for the user. If the server turns a flag off, it stays here until a reset
 * or a sign-out.
 */
export const featureFlagsNext = createDomain(
  'featureFlagsNext',
  createEntitiesState<FlagRecord>(),
  {
    disableDefaultFailureHandler: true,
  },
)
  .addRequest(getFeatureFlags)
  .addRequest(resetFeatureFlags, {
    success(state) {
      state.entities = {};
      state.requests = {};
    },
  });
