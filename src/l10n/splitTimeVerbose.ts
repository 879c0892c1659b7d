/*
 * Writes a duration as English text with the shared `IntlProviderService`, in whole minutes and
 * seconds.
 */
import {IntlProviderService} from './intlProviderService';
import {sharedMessages} from './sharedMessages';

/** Returns a duration in words, such as "2 minutes 5 seconds". */
export async function splitTimeVerbose(ms: number): Promise<string> {
  const intl = IntlProviderService.getIntl();
  const totalSeconds = Math.floor(ms / 1000);
  // Hours aren't split off: 3,725,000 ms gives 62 minutes and 5 seconds.
  const minutes = Math.floor(totalSeconds / 60);
  const seconds = totalSeconds % 60;
  return [
    minutes ? intl.formatMessage(sharedMessages.xMinutes, {number: minutes}) : '',
    seconds ? intl.formatMessage(sharedMessages.xSeconds, {number: seconds}) : '',
  ]
    .join(' ')
    .trim();
}
