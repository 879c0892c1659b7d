import {
  prepareTrackingParameters,
  type ScreenTrackingParams,
  ScreenViewEvent,
} from '#/analytics/events/screenViews';
import {Analytics} from '#/analytics/tracker/Analytics';

/** A player sees another screen than before. */
export function trackScreenView(params: object): void {
  const {screenId, screenName, origin} = params as ScreenTrackingParams;
  const parameters = prepareTrackingParameters(params);
  Analytics.track(ScreenViewEvent({screenId, screen: screenName, origin, parameters}));
}
