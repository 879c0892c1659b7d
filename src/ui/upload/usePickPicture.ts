/*
 * Connects the platform's picture picker with the app's translations and log, so callers pass only
 * the request itself.
 */
import {useIntl} from 'react-intl';
import logger from '#/core/log/logger';
import {sharedMessages} from '#/l10n/sharedMessages';
import {type PictureRequest, pickPicture} from '#/platform/picturePicker';

/** Returns `pickPicture` with translated labels. Errors are logged, and no picture is returned. */
export function usePickPicture() {
  const {formatMessage} = useIntl();
  return (request: Omit<PictureRequest, 'labels'>) => {
    // The `source` label is looked up by the source's own name, so every source needs a shared
    // message with that key.
    const labels = {
      done: formatMessage(sharedMessages.done),
      cancel: formatMessage(sharedMessages.cancel),
      source: formatMessage(sharedMessages[request.source]),
      settings: formatMessage(sharedMessages.settings),
    };
    // The promise doesn't reject when picking fails, so callers must check whether they got a
    // picture.
    return pickPicture({...request, labels}).catch(logger.warn);
  };
}
