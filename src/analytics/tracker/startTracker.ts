import {device} from '#/platform/device';
import {hasGoogleServices} from '#/platform/googleServices';
import {Analytics} from './Analytics';

/** Starts sending events, including those that were tracked before this call. */
export async function startTracker(): Promise<void> {
  const {osName, osVersion, model} = device;
  await Analytics.init(osName.toLowerCase(), {
    device: {family: model},
    os: {family: osName, version: osVersion, hasGoogleServices: await hasGoogleServices()},
  });
}
