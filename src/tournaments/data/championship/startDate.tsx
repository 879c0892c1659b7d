import {DateTime} from 'luxon';
import type {ReactElement} from 'react';
import {type IntlShape, useIntl} from 'react-intl';
import {useNow} from '#/core/hooks/useNow';
import {formatDate, formatLongDateTime} from '#/l10n/dateTexts';
import {sharedMessages as messages} from '#/l10n/sharedMessages';
import {InlineText} from '#/ui/text/InlineText';
import {getMacroStatus} from './macroStatus';

interface StartDateProps {
  /** In epoch milliseconds. */
  time?: number;
  status?: string;
  /** The locale of the date. Defaults to the app's language. */
  locale?: string;
}

interface StartContext {
  start: DateTime;
  now: DateTime;
  intl: IntlShape;
  locale: string;
}

const appendTime = (text: string, {start, locale}: StartContext) =>
  `${text}, ${formatDate(start, 'zonedTime', locale)}`;

function describeUpcomingStart(context: StartContext): string | undefined {
  const {start, now, intl} = context;
  const tomorrow = now.plus({days: 1});
  if (start > tomorrow) return undefined;
  if (start.hasSame(tomorrow, 'day'))
    return appendTime(intl.formatMessage(messages.tomorrow), context);
  const timeLeft = start.diff(now);
  // For a start in the past minute, `Math.ceil` returns -0. Adding 0 avoids the text "-0 minutes".
  const diffMinutes = Math.ceil(timeLeft.as('minutes')) + 0;
  const diffHours = Math.floor(timeLeft.as('hours'));
  if (!start.hasSame(now, 'day') || diffMinutes < 0) return undefined;
  const text =
    diffHours >= 2
      ? intl.formatMessage(messages.inAboutHours, {diffHours})
      : intl.formatMessage(diffMinutes > 1 ? messages.inMinutes : messages.inMinute, {diffMinutes});
  return appendTime(text, context);
}

const TIME_AGO_MESSAGES = {
  started: {
    hour: messages.startedAboutHourAgo,
    hours: messages.startedAboutHoursAgo,
    minute: messages.startedMinuteAgo,
    minutes: messages.startedMinutesAgo,
  },
  finished: {
    hour: messages.finishedHourAgo,
    hours: messages.finishedHoursAgo,
    minute: messages.finishedMinuteAgo,
    minutes: messages.finishedMinutesAgo,
  },
};

/** Returns a text such as "Finished 2 hours ago", or undefined if `start` is in the future. */
function describeTimeAgo(
  {start, now, intl}: StartContext,
  messageVariants: (typeof TIME_AGO_MESSAGES)['started'],
): string | undefined {
  const timePassed = now.diff(start);
  const diffHours = Math.round(timePassed.as('hours'));
  const diffMinutes = Math.ceil(timePassed.as('minutes'));
  if (diffHours > 0)
    return intl.formatMessage(diffHours > 1 ? messageVariants.hours : messageVariants.hour, {
      diffHours,
    });
  if (diffMinutes <= 0) return undefined;
  return intl.formatMessage(diffMinutes > 1 ? messageVariants.minutes : messageVariants.minute, {
    diffMinutes,
  });
}

function describePastStart(context: StartContext): string | undefined {
  const {start, now, intl, locale} = context;
  const yesterday = now.minus({days: 1});
  if (start < yesterday)
    return intl.formatMessage(messages.startedOnDate, {
      date: formatLongDateTime(start, intl, locale),
    });
  const text = start.hasSame(yesterday, 'day')
    ? intl.formatMessage(messages.startedYesterday)
    : describeTimeAgo(context, TIME_AGO_MESSAGES.started);
  return text && appendTime(text, context);
}

/**
 * Returns a text such as "Finished yesterday". The text is based on the start, because
 * tournaments have no finish time.
 */
function describeFinish(context: StartContext): string | undefined {
  const {start, now, intl, locale} = context;
  const yesterday = now.minus({days: 1});
  const isOtherYear = start.year !== now.year;
  if (isOtherYear || start < yesterday) {
    return intl.formatMessage(messages.finishedOnDate, {
      date: formatDate(start, isOtherYear ? 'dayOfYear' : 'day', locale),
    });
  }
  return start.hasSame(yesterday, 'day')
    ? intl.formatMessage(messages.finishedYesterday)
    : describeTimeAgo(context, TIME_AGO_MESSAGES.finished);
}

const DESCRIBE_BY_STATUS = {
  upcoming: describeUpcomingStart,
  ongoing: describePastStart,
  finished: describeFinish,
  cancelled: () => undefined,
};

/**
 * Returns a text such as "Finished 2 hours ago", or the full date if the start isn't close to
 * `now`. Uses the time zone of `now`.
 */
export function formatStartDate(
  {time, status, locale}: StartDateProps,
  now: DateTime,
  intl: IntlShape,
): string {
  const start = DateTime.fromMillis(Number(time) || 0, {zone: now.zone});
  const macroStatus = getMacroStatus(status);
  const relative =
    macroStatus &&
    DESCRIBE_BY_STATUS[macroStatus]({start, now, intl, locale: locale ?? intl.locale});
  return relative ?? formatLongDateTime(start, intl, locale);
}

function StartDate(start: StartDateProps) {
  return (
    <InlineText>{formatStartDate(start, DateTime.fromMillis(useNow()), useIntl())}</InlineText>
  );
}

/** Like `formatStartDate`, but returns an element that stays up to date. Wrap it in a `Text`. */
export const formatTournamentStartDate = (start: StartDateProps): ReactElement => (
  <StartDate {...start} />
);
