import logger from '#/core/log/logger';
import {navigationRef} from '#/shell/navigation/navigationService';

/** A player has gone from the app to a page of the web. */
export function trackWebVisit(_targetUrl: string, referringScreen?: string): void {
  const origin = referringScreen ?? navigationRef.current?.getCurrentRoute()?.name ?? 'Unknown';
  logger.info('Opened outside the app from', origin);
}
