import {isSet, setting} from '#/core/config/settings';
import {crashReporter} from '#/platform/crashReporter';
import {device} from '#/platform/device';
import {updates} from '#/platform/updates';

/** The name under which reports of this very script stand together. */
export function releaseName({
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
  const dsn = setting('__SENTRY_DSN__');
  if (!isSet('__SENTRY_ENABLED__') || !dsn) return;
  const name = releaseName({...device, updateLabel: updates.runningLabel()});
  crashReporter.start({dsn, ...name});
}
