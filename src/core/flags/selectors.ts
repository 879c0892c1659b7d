import {createSelector} from '@reduxjs/toolkit';
import type {RootState} from '#/app/rootReducer';
import {encodeBase64} from '#/core/base64';
import {RequestStatus} from '#/core/requests/types';
import type {FlagRecord} from './api';
import {type FlagEntry, flagDefinitions} from './flagDefinitions';

type Flags = Record<string, FlagRecord>;
/** Off, on, or on in a variation. */
export type FlagValue = boolean | string;

interface FlagCode {
  flagCode: string;
}

const experiments: FlagEntry[] = Object.values(flagDefinitions.EXPERIMENTS);

const getFlagValue = (flags: Flags, code: string): FlagValue => {
  const flag = flags[code];
  return flag ? (flag.variation ?? true) : false;
};

/** An experiment that the user is not in shows what has always been there. */
const getExperimentValue = (flags: Flags, {code, type}: FlagEntry): FlagValue =>
  flags[code] || type === 'boolean' ? getFlagValue(flags, code) : 'original';

export const selectFeatureFlags = (state: RootState): Flags => state.featureFlagsNext.entities;

/** How screens ask whether a flag is on; the code comes from `flagDefinitions`. */
export const selectFeatureFlagValue = (state: RootState, {flagCode}: FlagCode): FlagValue =>
  getFlagValue(selectFeatureFlags(state), flagCode);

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

/** Whether the flags have been asked for and answered, be it with none or with an error. */
export function selectAreFeaturesSettled(state: RootState): boolean {
  const requests = Object.values(state.featureFlagsNext.requests);
  return requests.length > 0 && requests.every(({status}) => status !== RequestStatus.Loading);
}

/** The hidden games that a flag has made visible. */
export const selectHashGamesFlags = createSelector([selectFeatureFlags], flags =>
  Object.keys(flags).filter(
    id => flagDefinitions.G_HASHES.includes(encodeBase64(id)) && getFlagValue(flags, id),
  ),
);

/** The variation of every tracked experiment, as product analytics takes it. */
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
