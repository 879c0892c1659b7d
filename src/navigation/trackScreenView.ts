import {
  prepareTrackingParameters,
  type ScreenTrackingParams,
  ScreenViewEvent,
} from '#/analytics/events/screenViews';
import {Analytics} from '#/analytics/tracker/Analytics';

/** Tracks a screen view. The route's `params` contain the screen's name for analytics. */
export function trackScreenView(params: object): void {
  const {screenId, screenName, origin} = params as ScreenTrackingParams;
  const parameters = prepareTrackingParameters(params);
  Analytics.track(ScreenViewEvent({screenId, screen: screenName, origin, parameters}));
}
