import logger from '#/core/log/logger';

/** What the params of a counted route say of it, beside what it was opened with. */
interface ViewedParams {
  screenId?: string;
  screenName?: string;
  origin?: string;
  trackingParameters?: Readonly<Record<string, string>>;
}

/** A player sees another screen than before. */
export function trackScreenView(params: object): void {
  const {screenName, origin} = params as ViewedParams;
  logger.info('Screen view', screenName, origin);
}
