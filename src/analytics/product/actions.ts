import type {Properties} from '#/platform/productAnalytics';

export const TRACK = 'TRACK';

/** A product event that carries what is known of the player, the basic data too if asked. */
export const track = (eventName: string, isBasic = false, data?: Properties) => ({
  type: TRACK as typeof TRACK,
  payload: {eventName, isBasic, data},
});
