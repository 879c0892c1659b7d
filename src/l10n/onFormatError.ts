import {type IntlConfig, ReactIntlErrorCode} from 'react-intl';
import logger from '#/core/log/logger';

const reportedMessages = new Set<string>();

/**
 * Missing translations are no errors, because the English text is shown instead. A text that can't
 * be formatted is also replaced by the English one, but it is logged once.
 */
export const onFormatError: IntlConfig['onError'] = error => {
  if (error.code === ReactIntlErrorCode.MISSING_TRANSLATION) return;
  if (reportedMessages.has(error.message)) return;
  reportedMessages.add(error.message);
  logger.error(error);
};
