/*
 * Reads the app's version details from the store and joins them into one text that identifies the
 * running build.
 */
import type {RootState} from '#/app/rootReducer';

export const STATE_KEY = 'deviceInfo';

/**
 * Takes the field name first, so that each selector below keeps the exact type of its field.
 */
const selectDeviceField =
  <Name extends keyof RootState[typeof STATE_KEY]>(name: Name) =>
  (state: RootState) =>
    state[STATE_KEY][name];

export const selectVersion = selectDeviceField('version');
export const selectBuildNumber = selectDeviceField('buildNumber');
export const selectCodePushVersion = selectDeviceField('codePushVersion');

/** Returns "3.41.0.1234", for example, or "3.41.0.1234-beta2" after an over-the-air update. */
export function selectFullVersion(state: RootState): string {
  // An empty value counts as no update, so no lone hyphen is added.
  const update = selectCodePushVersion(state);
  return `${selectVersion(state)}.${selectBuildNumber(state)}${update ? `-${update}` : ''}`;
}
