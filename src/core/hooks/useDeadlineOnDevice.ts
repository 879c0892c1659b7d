import {useAppSelector} from '#/core/store/hooks';
import {selectDeviceTime} from '#/core/time/serverTime';

/**
 * Converts a deadline from the server's clock to the device's clock. Countdowns need this, because
 * they compare the deadline with the device's time.
 */
export const useDeadlineOnDevice = (time?: number): number | undefined =>
  useAppSelector(state => (time ? (selectDeviceTime(state, time) ?? time) : undefined));
