import type {Properties} from '#/platform/productAnalytics';

export const TRACK = 'TRACK';

/**
 * Creates an action that sends an event to Mixpanel. If `isBasic` is set, the event also contains
 * data about the player, such as the year of birth.
 */
export const track = (eventName: string, isBasic = false, data?: Properties) => ({
  type: TRACK as typeof TRACK,
  payload: {eventName, isBasic, data},
});
