import {type IntlConfig, ReactIntlErrorCode} from 'react-intl';
import logger from '#/core/log/logger';

const reportedMessages = new Set<string>();

/**
 * Logs a text that can't be formatted, but only once. Missing translations aren't logged, because
 * the English text is shown instead.
 */
export const onFormatError: IntlConfig['onError'] = error => {
  if (error.code === ReactIntlErrorCode.MISSING_TRANSLATION) return;
  if (reportedMessages.has(error.message)) return;
  reportedMessages.add(error.message);
  logger.error(error);
};
