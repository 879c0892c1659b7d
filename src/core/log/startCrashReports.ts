import {getSetting, isSettingEnabled} from '#/core/config/settings';
import {crashReporter} from '#/platform/crashReporter';
import {device} from '#/platform/device';
import {updates} from '#/platform/updates';

/**
 * Returns the release to which crash reports belong. Each over-the-air update is a release of its
 * own. The crash report service groups reports by this name, so its format must not change.
 */
export function getReleaseName({
  bundleId,
  appVersion,
  buildNumber,
  platform,
  updateLabel,
}: {
  bundleId: string;
  appVersion: string;
  buildNumber: string;
  platform: string;
  updateLabel?: string;
}): {release: string; distribution?: string} {
  if (!updateLabel) return {release: `${bundleId}@${appVersion}+${buildNumber}`};
  const id = platform === 'ios' ? `${bundleId}.mobile` : bundleId;
  return {release: `${id}@${appVersion}+codepush:${updateLabel}`, distribution: updateLabel};
}

export function startCrashReports(): void {
  const dsn = getSetting('__SENTRY_DSN__');
  if (!isSettingEnabled('__SENTRY_ENABLED__') || !dsn) return;
  const name = getReleaseName({...device, updateLabel: updates.getRunningLabel()});
  crashReporter.start({dsn, ...name});
}
