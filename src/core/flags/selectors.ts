import {createSelector} from '@reduxjs/toolkit';
import type {RootState} from '#/app/rootReducer';
import {encodeBase64} from '#/core/base64';
import {RequestStatus} from '#/core/requests/types';
import type {FlagRecord} from './api';
import {type FlagEntry, flagDefinitions} from './flagDefinitions';

type Flags = Record<string, FlagRecord>;
/** True or false for a simple flag, or the names of the user's variations. */
export type FlagValue = boolean | string;

interface FlagCode {
  flagCode: string;
}

const experiments: FlagEntry[] = Object.values(flagDefinitions.EXPERIMENTS);

const getFlagValue = (flags: Flags, code: string): FlagValue => {
  const flag = flags[code];
  return flag ? (flag.variation ?? true) : false;
};

/**
 * Like `getFlagValue`, with one exception: if the user doesn't take part in an experiment with
 * several variations, this returns "original".
 */
const getExperimentValue = (flags: Flags, {code, type}: FlagEntry): FlagValue =>
  flags[code] || type === 'boolean' ? getFlagValue(flags, code) : 'original';

export const selectFeatureFlags = (state: RootState): Flags => state.featureFlagsNext.entities;

/** Returns the value of the flag with this code. `flagDefinitions` contains all codes. */
export const selectFeatureFlagValue = (state: RootState, {flagCode}: FlagCode): FlagValue =>
  getFlagValue(selectFeatureFlags(state), flagCode);

/**
 * Like `selectFeatureFlagValue`, with one exception: if the user doesn't take part in an experiment
 * with several variations, this returns "original" instead of false.
 */
export function selectFeatureFlagVariationByKey(state: RootState, {flagCode}: FlagCode): FlagValue {
  const flags = selectFeatureFlags(state);
  const experiment = experiments.find(({code}) => code === flagCode);
  return experiment ? getExperimentValue(flags, experiment) : getFlagValue(flags, flagCode);
}

export function selectIsFeatureEnabled(
  state: RootState,
  {flagCode, flagVariation}: FlagCode & {flagVariation?: string},
): boolean {
  const value = selectFeatureFlagVariationByKey(state, {flagCode});
  if (!flagVariation) return Boolean(value);
  return typeof value === 'string' && value.split(',').includes(flagVariation);
}

export function selectAreFeaturesLoaded(state: RootState): boolean {
  const requests = Object.values(state.featureFlagsNext.requests);
  return requests.length > 0 && requests.every(({status}) => status === RequestStatus.Loaded);
}

/** Whether all requests for flags have ended, even if they failed. */
export function selectAreFeaturesSettled(state: RootState): boolean {
  const requests = Object.values(state.featureFlagsNext.requests);
  return requests.length > 0 && requests.every(({status}) => status !== RequestStatus.Loading);
}

/** Returns the ids of hidden games that a flag has made visible. */
export const selectHashGamesFlags = createSelector([selectFeatureFlags], flags =>
  Object.keys(flags).filter(
    id => flagDefinitions.G_HASHES.includes(encodeBase64(id)) && getFlagValue(flags, id),
  ),
);

/** Selects the user's variation in every tracked experiment, for product analytics. */
export const makeSelectExperiments = () =>
  createSelector([selectFeatureFlags], flags =>
    Object.keys(flags).length === 0
      ? undefined
      : Object.fromEntries(
          experiments
            .filter(({tracking}) => tracking)
            .map(experiment => [`exp_${experiment.code}`, getExperimentValue(flags, experiment)]),
        ),
  );
