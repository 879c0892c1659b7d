/*
 * Runs the flag selectors on small states built by `stateWith`, from the value of one flag to the
 * record of all tracked experiments. The first two tests share the selectors imported here. The
 * last one loads its own copy, after it has set a global.
 */
import type {RootState} from '#/app/rootReducer';
import type {FlagRecord} from './api';
import {flagDefinitions} from './flagDefinitions';
import {
  makeSelectExperiments,
  selectFeatureFlagValue,
  selectFeatureFlagVariationByKey,
  selectIsFeatureEnabled,
} from './selectors';

const {EXPERIMENTS, FEATURE} = flagDefinitions;

/**
 * Keys the records by id, as the selectors expect. The cast is needed because the rest of the root
 * state is left out.
 */
function stateWith(...flags: FlagRecord[]): RootState {
  const entities = Object.fromEntries(flags.map(flag => [flag.id, flag]));
  return {featureFlagsNext: {entities, requests: {}}} as RootState;
}

test('a flag is off, on, or has variations', () => {
  const state = stateWith(
    {id: 'st'},
    {id: 'MOBILE_HUBS', variation: null},
    {id: 'internal_ads', variation: 'b,c'},
  );
  const read = ({code}: {code: string}) => selectFeatureFlagValue(state, {flagCode: code});
  // A record without a variation, or with null, counts as on. Only a missing record gives false.
  expect(read(EXPERIMENTS.SWITCH_TEAM)).toBe(true);
  expect(read(FEATURE.MOBILE_HUBS)).toBe(true);
  expect(read(EXPERIMENTS.INTERNAL_ADS)).toBe('b,c');
  expect(read(FEATURE.MOBILE_ONBOARDING)).toBe(false);

  const isEnabled = (flagVariation?: string) =>
    selectIsFeatureEnabled(state, {flagCode: 'internal_ads', flagVariation});
  // The value "b,c" is split at the comma, so "c" matches, but "b,c" as a whole equals neither
  // part.
  expect([isEnabled(), isEnabled('c'), isEnabled('b,c')]).toEqual([true, true, false]);

  const withDefault = ({code}: {code: string}) =>
    selectFeatureFlagVariationByKey(state, {flagCode: code});
  expect(withDefault(EXPERIMENTS.DISCOUNT_TRIAL)).toBe('original');
  expect(withDefault(FEATURE.GLEAM_TRACKING)).toBe(false);
});

test('makeSelectExperiments returns all tracked experiments once flags are loaded', () => {
  const selectExperiments = makeSelectExperiments();
  expect(selectExperiments(stateWith())).toBeUndefined();
  const state = stateWith({id: 'TEST_LANDING_PAGE'}, {id: 'discount_trial', variation: ''});
  const experiments = selectExperiments(state);
  // The copied state holds the same `entities` object, so the memoized selector must return the
  // identical result.
  expect(selectExperiments({...state})).toBe(experiments);
  expect(Object.keys(experiments ?? {})).toHaveLength(30);
  // An empty variation stays an empty string, because `??` replaces only null and undefined.
  expect(experiments).toMatchObject({
    exp_TEST_LANDING_PAGE: true,
    exp_discount_trial: '',
    exp_beta_referral_limit: 'original',
    exp_ELO_WIDGET: false,
  });
});

test('a hidden game becomes visible when a flag with its id is on', () => {
  Object.assign(globalThis, {__HIDDEN_GAMES__: 'a, ,dm9sdHJh ,%'});
  jest.resetModules();
  const {selectHashGamesFlags} = require('./selectors') as typeof import('./selectors');
  // This flag is on, but its encoded id isn't in `G_HASHES`.
  expect(selectHashGamesFlags(stateWith({id: 'cs2'}))).toEqual([]);
  expect(selectHashGamesFlags(stateWith({id: 'voltra'}))).toEqual(['voltra']);
});
