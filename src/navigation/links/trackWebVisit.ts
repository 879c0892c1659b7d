/*
 * Reports to analytics that a web page was opened from the app.
 */
import {UserClickWebFromMobileEvent} from '#/analytics/events/actions';
import {Analytics} from '#/analytics/tracker/Analytics';
import {navigationRef} from '#/navigation/navigationService';

export function trackWebVisit(targetUrl: string, referringScreen?: string): void {
  // An empty `referringScreen` is kept, because `??` skips only null and undefined.
  const origin = referringScreen ?? navigationRef.current?.getCurrentRoute()?.name ?? 'Unknown';
  Analytics.track(UserClickWebFromMobileEvent({targetUrl, referringScreen: origin}));
}
