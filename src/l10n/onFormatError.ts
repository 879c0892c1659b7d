import {type IntlConfig, ReactIntlErrorCode} from 'react-intl';
import logger from '#/core/log/logger';

const reportedMessages = new Set<string>();

/**
 * A text that isn't translated yet shows in English, which is no error. One that can't be formatted
 * also gives way to the English one; it is reported once, not with every view that shows it.
 */
export const onFormatError: IntlConfig['onError'] = error => {
  if (error.code === ReactIntlErrorCode.MISSING_TRANSLATION) return;
  if (reportedMessages.has(error.message)) return;
  reportedMessages.add(error.message);
  logger.error(error);
};
