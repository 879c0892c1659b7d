/*
 * After each successful load of the feature flags, reads the player's variants from the store and
 * queues one analytics event that lists them all.
 */
import {takeEvery} from 'redux-saga/effects';
import {makeSelectExperiments} from '#/core/flags/selectors';
import {getFeatureFlags} from '#/core/flags/slice';
import {select} from '#/core/workers/effects';
import {createEnvelope} from '../schema/messages';
import {Analytics} from '../tracker/Analytics';

export const FEATURE_FLAGS = 'zelvan.frontend.tracking.v1.FeatureFlags';

export const FeatureFlagsEvent = (experiments: {name: string; value: string}[]) =>
  createEnvelope(FEATURE_FLAGS, {experiments});

const selectExperiments = makeSelectExperiments();

/** Reports the player's variant of each experiment to analytics. */
export function* trackFeatureFlagsWorker(): Generator {
  const experiments = yield* select(selectExperiments);
  // An empty object passes this check and is reported as an event with an empty list.
  if (!experiments) return;
  // Variants may be other types than strings: `{exp_b: false}` becomes `{name: 'exp_b', value:
  // 'false'}`.
  const experimentList = Object.entries(experiments).map(([name, value]) => ({
    name,
    value: String(value),
  }));
  Analytics.track(FeatureFlagsEvent(experimentList));
}

export function* watchTracking(): Generator {
  yield takeEvery(getFeatureFlags.success.type, trackFeatureFlagsWorker);
}
