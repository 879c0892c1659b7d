import {DateTime} from 'luxon';
import type {ReactElement} from 'react';
import {type IntlShape, useIntl} from 'react-intl';
import {useNow} from '#/core/hooks/useNow';
import {formatDate, formatLongDateTime} from '#/l10n/dateTexts';
import {sharedMessages as words} from '#/l10n/sharedMessages';
import {InlineText} from '#/ui/text/InlineText';
import {getMacroStatus} from './macroStatus';

interface Start {
  /** In epoch milliseconds. */
  time?: number;
  status?: string;
  /** Of the dates; the app's language unless another is named. */
  locale?: string;
}

interface Moment {
  start: DateTime;
  now: DateTime;
  intl: IntlShape;
  locale: string;
}

const withTime = (text: string, {start, locale}: Moment) =>
  `${text}, ${formatDate(start, 'zonedTime', locale)}`;

function upcoming(moment: Moment): string | undefined {
  const {start, now, intl} = moment;
  const tomorrow = now.plus({days: 1});
  if (start > tomorrow) return undefined;
  if (start.hasSame(tomorrow, 'day')) return withTime(intl.formatMessage(words.tomorrow), moment);
  const left = start.diff(now);
  // Adding zero: a start that has only just passed would be "-0" minutes away.
  const diffMinutes = Math.ceil(left.as('minutes')) + 0;
  const diffHours = Math.floor(left.as('hours'));
  if (!start.hasSame(now, 'day') || diffMinutes < 0) return undefined;
  const text =
    diffHours >= 2
      ? intl.formatMessage(words.inAboutHours, {diffHours})
      : intl.formatMessage(diffMinutes > 1 ? words.inMinutes : words.inMinute, {diffMinutes});
  return withTime(text, moment);
}

const AGO = {
  started: {
    hour: words.startedAboutHourAgo,
    hours: words.startedAboutHoursAgo,
    minute: words.startedMinuteAgo,
    minutes: words.startedMinutesAgo,
  },
  finished: {
    hour: words.finishedHourAgo,
    hours: words.finishedHoursAgo,
    minute: words.finishedMinuteAgo,
    minutes: words.finishedMinutesAgo,
  },
};

/** How long ago, for a time that has passed. */
function ago({start, now, intl}: Moment, texts: (typeof AGO)['started']): string | undefined {
  const passed = now.diff(start);
  const diffHours = Math.round(passed.as('hours'));
  const diffMinutes = Math.ceil(passed.as('minutes'));
  if (diffHours > 0)
    return intl.formatMessage(diffHours > 1 ? texts.hours : texts.hour, {diffHours});
  if (diffMinutes <= 0) return undefined;
  return intl.formatMessage(diffMinutes > 1 ? texts.minutes : texts.minute, {diffMinutes});
}

function ongoing(moment: Moment): string | undefined {
  const {start, now, intl, locale} = moment;
  const yesterday = now.minus({days: 1});
  if (start < yesterday)
    return intl.formatMessage(words.startedOnDate, {date: formatLongDateTime(start, intl, locale)});
  const text = start.hasSame(yesterday, 'day')
    ? intl.formatMessage(words.startedYesterday)
    : ago(moment, AGO.started);
  return text && withTime(text, moment);
}

function finished(moment: Moment): string | undefined {
  const {start, now, intl, locale} = moment;
  const yesterday = now.minus({days: 1});
  const isOtherYear = start.year !== now.year;
  if (isOtherYear || start < yesterday) {
    return intl.formatMessage(words.finishedOnDate, {
      date: formatDate(start, isOtherYear ? 'dayOfYear' : 'day', locale),
    });
  }
  return start.hasSame(yesterday, 'day')
    ? intl.formatMessage(words.finishedYesterday)
    : ago(moment, AGO.finished);
}

const RELATIVE_TEXTS = {upcoming, ongoing, finished, cancelled: () => undefined};

/** When a tournament starts, seen from `now` and in its zone: relative when near, else in full. */
export function describeStart(
  {time, status, locale}: Start,
  now: DateTime,
  intl: IntlShape,
): string {
  const start = DateTime.fromMillis(Number(time) || 0, {zone: now.zone});
  const macroStatus = getMacroStatus(status);
  const relative =
    macroStatus && RELATIVE_TEXTS[macroStatus]({start, now, intl, locale: locale ?? intl.locale});
  return relative ?? formatLongDateTime(start, intl, locale);
}

function StartDate(start: Start) {
  return <InlineText>{describeStart(start, DateTime.fromMillis(useNow()), useIntl())}</InlineText>;
}

/** The same for a view, where it follows the clock. It is bare text: put it inside a `Text`. */
export const formatTournamentStartDate = (start: Start): ReactElement => <StartDate {...start} />;
